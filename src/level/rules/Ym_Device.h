#pragma once
#include "config/kitchen/CF3.h"
#include "level/rules/Ym_DeviceTool.h"

class Ym_MonoDevice;

// A cooking station of the running level, with its slots.
class Ym_Device final : public Object {
public:
    int Id, Lv;
    const CF3* Cfg = nullptr;
    Ref<Ym_MonoDevice> DeviceObj;
    std::vector<Ref<Ym_DeviceTool>> m_ToolList; // as its view has them
    bool TouchActionOnceAll = false;            // a lesson waits for a tap on any slot

    Ym_Device(Ym_FightDataManager& level, int id, int lv) : Id(id), Lv(lv), m_Level(level) {}

    void OnUpdate(float ticks);
    void OnUpdatePause(); // devices that work by themselves stand still

    std::vector<Ym_DeviceTool*> FindIdleStorageTools() const;
    std::vector<Ym_DeviceTool*> GetCanStorageFoodToolList(int foodId) const; // empty slots, and stacks with room
    std::vector<Ym_DeviceTool*> FindToolsHaveFood(int foodId) const;
    std::vector<Ym_DeviceTool*> FindToolsCanProductFood(int foodId) const;
    std::vector<Ym_DeviceTool*> ToolsInOrder() const; // the lowest order first
    int GetEmptyCount() const;
    int GetFoodCount(int foodId) const; // 0: any food

    bool CanStorageFood(int foodId) const; // 0: whatever it holds
    Ym_DeviceTool* AddFood(int foodId, int count, bool playParticalEffect);

    bool OnTouchDown(Ym_DeviceTool& tool, bool stopTouchLink = false, Ym_DeviceTool* source = nullptr);
    bool OnTouchDownLink(Ym_DeviceTool* source);
    void RestAllFoodStatus();
    void PlayerUpgradeEffect(); // on the slots that its level has brought

private:
    Ym_FightDataManager& m_Level;

    template <class Accept>
    std::vector<Ym_DeviceTool*> Select(Accept&& accept) const {
        std::vector<Ym_DeviceTool*> tools;
        for (auto& tool : m_ToolList)
            if (accept(*tool)) tools.push_back(tool.Raw());
        return tools;
    }
    int MaxStack(const Ym_Food& food) const; // 0: it doesn't stack
};
