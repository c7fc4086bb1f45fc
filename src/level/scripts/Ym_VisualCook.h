#pragma once
#include "level/scripts/Ym_VisualAction.h"

class DeviceScripts;
class Ym_Device;
class Ym_DeviceTool;
class Ym_FightDataManager;

// One run of a device script. Rows that don't wait follow each other within one call.
class Ym_VisualCook {
public:
    static constexpr int MostRows = 50;     // more means a circle
    static constexpr float MaxOuttime = 60; // seconds of play

    Ym_FightDataManager& FightManager;
    CF9* Logic = nullptr;            // its trigger
    Ym_DeviceTool* Tool = nullptr;   // the current slot
    Ym_DeviceTool* Landed = nullptr; // where the food that it threw came down

    Ym_VisualCook(Ym_FightDataManager& level, DeviceScripts& scripts) : FightManager(level), m_Scripts(scripts) {}
    void Start(CF9& trigger, Ym_DeviceTool& tool);
    void OnUpdateVisual(float dt);
    bool IsDone() const { return m_IsDone; }
    void ReturnActions();

    // ---- how a row goes on
    void OnDoAction(int rowRef); // 1: the row after the present one
    void GoTo(int rowRef) { rowRef > 0 ? OnDoAction(rowRef) : Stop(); }
    void Stop();
    void Error(); // its trigger starts no more runs

    Ym_Device* GetDeviceById(int id) const;

private:
    DeviceScripts& m_Scripts;
    const CF9* m_Row = nullptr;            // the present one
    Ym_VisualAction* CurrentAct = nullptr; // when that waits
    std::vector<std::unique_ptr<Ym_VisualAction>> m_CallActionList;
    float m_Time = 0;
    int Count = 0; // rows so far
    bool m_IsDone = false;
};
