#pragma once
#include "config/kitchen/CF3.h"
#include "level/rules/Ym_DeviceTool.h"

class Ym_MonoDevice;
class Ym_VisualFoodFly;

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

    std::vector<Ym_DeviceTool*> FindIdleTools() const;
    std::vector<Ym_DeviceTool*> FindIdleStorageTools() const;
    std::vector<Ym_DeviceTool*> GetCanStorageFoodToolList(int foodId) const; // empty slots, and stacks with room
    std::vector<Ym_DeviceTool*> FindToolsHaveFood(int foodId) const;
    std::vector<Ym_DeviceTool*> FindToolsCanProductFood(int foodId) const;
    std::vector<Ym_DeviceTool*> ToolsInOrder() const; // the lowest order first
    int GetEmptyCount() const;
    int GetFoodCount(int foodId) const; // 0: any food
    int GetStorageCount() const;        // places to put a food that are free,
    int GetMaxStorageCount() const;     // and all of them
    int GetFirstFoodId() const;         // 0: it is empty

    bool CanStorageFood(int foodId) const; // 0: whatever it holds
    Ym_DeviceTool* AddFood(int foodId, int count, bool playParticalEffect, Ym_DeviceTool* first = nullptr);

    bool OnTouchDown(Ym_DeviceTool& tool, bool stopTouchLink = false, Ym_DeviceTool* source = nullptr);
    bool OnTouchDownLink(Ym_DeviceTool* source);
    void RestAllFoodStatus();
    void PlayerUpgradeEffect(); // on the slots that its level has brought

    // ---- for scripts (scripts/Ym_Device_Scripts.cpp)
    bool IsScripted() const;
    bool OnTouchDownVisual(Ym_DeviceTool& tool, Ym_DeviceTool* source);
    bool OnCheckFoodServe(Ym_DeviceTool& tool, bool all); // all: from any slot, where the device answers as a whole
    void PlayCookingAnimation(int milliseconds);
    int GetFoodMaxStack(int foodId) const; // as the scripts declare it, else 0
    bool VisualCanStorageFood(int foodId) const;
    bool VisualIsEmpty() const; // some slot is
    Ym_DeviceTool* VisualGetIdleTool() const;
    Ym_Food* GetFoodById(int foodId) const;
    int VisualGetFoodCount(int foodId = 0) const; // slots that hold it; of a device with one slot, units
    int VisualCanStorageFoodCount(int foodId) const { return GetFoodMaxStack(foodId) - VisualGetFoodCount(foodId); }
    void Visual_ChangeFood(int foodId, int count);
    void Visual_ChangeSpecificFood(int oldFoodId, int newFoodId, int newCount);
    bool VisualCanStorageFoodFly(int foodId) const { return VisualGetCanStorageFoodFlyTarget(foodId); } // counts what is on its way
    Ym_DeviceTool* VisualGetCanStorageFoodFlyTarget(int foodId) const;
    Ym_VisualFoodFly* VisualCreateFoodFly(const Ym_DeviceTool& from, int flyFoodId, int foodId, int targetDeviceId, int milliseconds);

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
    bool StackHasRoom(const Ym_Food& food, int coming) const;
};
