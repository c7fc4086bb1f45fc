#pragma once
#include <map>
#include <memory>
#include <vector>

struct CF9;
enum class Enum_CF9_op;
class Ym_DeviceTool;
class Ym_FightDataManager;
class Ym_VisualAction;
class Ym_VisualCook;

// The runs of a level's device scripts (`CF9`): starts them, steps them, and keeps those that are over for the next time.
class DeviceScripts {
public:
    static constexpr float PollSeconds = 0.05f; // automatic triggers start so often

    explicit DeviceScripts(Ym_FightDataManager& level);
    ~DeviceScripts();

    void OnUpdateFightingVisual(float dt);
    void OnStartVisualCook(CF9& trigger, Ym_DeviceTool& tool); // its first rows run at once
    void Visual_StopAll();                                     // what they have in the air goes with them
    int Running() const { return int(m_VisualCookList.size()); }

    std::unique_ptr<Ym_VisualAction> CreateVisualAction(const CF9& row); // none for a row that never waits
    void DestroyVisualAction(std::unique_ptr<Ym_VisualAction> action);

private:
    Ym_FightDataManager& m_Level;
    std::vector<std::unique_ptr<Ym_VisualCook>> m_VisualCookList, VisualIdleList; // the first in the order of their starts
    std::map<Enum_CF9_op, std::vector<std::unique_ptr<Ym_VisualAction>>> VisualActionIdle;
    float m_VisualCookingTime = 0; // since the last poll

    void OnUpdateLogicAuto(CF9& trigger);
    void DestroyVisualCook(std::size_t index);
};
