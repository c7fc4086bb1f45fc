/*
 * Lets a test open a level of a real kitchen and work it by ids: put food on devices, tap slots,
 * add guests and read what lies where. Open steps frames until the fight has started, and the
 * helpers that use Level() need that fight. OpenQuiet removes the waiting customers, so that only
 * guests added by the test turn up.
 */
#pragma once
#include "Await.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"

#include <gtest/gtest.h>

// Levels of the real kitchens, without display of their popups. A test may change the level's row before it starts.
class LevelGame : public testing::Test {
protected:
    using Change = std::function<void(CF2_1&)>;
    using Items = std::vector<int>;

    Ym_FightManager& controller = Ym_FightManager::Instance();
    std::optional<Ym_FightResultState> result;
    // Declared after result, so it is destroyed before the value that its handler writes.
    Subscription ended = controller.OnEnded.Add([this](Ym_FightResultState state) { result = state; });

    Ym_FightConfig& Tables(int kitchen) { return *Await(Ym_FightDataLoader::Instance().LoadKitchenData(1, kitchen)); }
    // The first customers are away until called for.
    void Open(int kitchen, int level, int star = 1, Items items = {}, const Change& change = {}) {
        result.reset();
        LevelStart start;
        start.id = {1, kitchen, level, star};
        start.items = std::move(items);
        start.seed = 7;
        if (change) {
            // The row is copied before it is changed, which leaves the loaded tables as they are
            // for later levels. It is a member because start.lvConfig points to it beyond this
            // call.
            m_Row = *Tables(kitchen).GetLevelConfigByLevelStar(level, star);
            change(m_Row);
            start.lvConfig = &m_Row;
        }
        // A level that fails to load ends the wait too, so a test can't count on a running fight
        // without looking at the state.
        auto loading = controller.StartFight(start);
        while (controller.FightState() != Ym_FightState::Start && controller.FightState() != Ym_FightState::ErrorLoadData) Frame::Step();
    }

    // Nobody comes, and nothing is prepared; the day doesn't end.
    void OpenQuiet(int kitchen, int level, Items items = {}, const Change& change = {}) {
        Open(kitchen, level, 1, std::move(items), [&](CF2_1& row) {
            // The test's own change comes second and can override this.
            row.id = 0;
            if (change) change(row);
        });
        Level().Queue.m_CustomerListWaitingFight.clear();
    }

    Ym_FightDataManager& Level() { return *controller.FightData(); }
    Ym_DeviceTool& Slot(int device, int index = 0) { return *Level().GetDeviceById(device)->m_ToolList.at(index); }
    bool Tap(int device, int index = 0) { return Level().GetDeviceById(device)->OnTouchDown(Slot(device, index)); }
    bool ThrowAway(int device, int index = 0) {
        Ref<Ym_Food> food = Slot(device, index).m_Food;
        // An empty slot gives false, and the controller isn't asked.
        return food && controller.OnTriggerFoodDiscard(*food);
    }
    void Put(int device, std::initializer_list<int> foods) {
        for (int food : foods) Level().OnInitFoodBeforeStartFight(device, food);
    }
    Ym_Customer& Guest(int place, int patience, std::array<int, 3> wishes) {
        ++Level().m_CurrentModeValueInt; // besides those who come anyway
        Level().OnInitCustomerBeforeStartFight(place, patience, wishes);
        // Relies on the new guest being the last in the list.
        return *Level().CustomerListInFight.back();
    }
    // One entry for each slot, in the order of the device's tools.
    std::vector<int> Foods(int device) { // 0: an empty slot
        std::vector<int> foods;
        for (auto& slot : Level().GetDeviceById(device)->m_ToolList)
            foods.push_back(slot->HaveFood(slot->GetFoodId()) ? slot->GetFoodId() : 0);
        return foods;
    }

private:
    CF2_1 m_Row;
};
