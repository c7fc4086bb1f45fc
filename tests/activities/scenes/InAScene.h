/*
 * Brings an event with its own scene to the point where a test can play its levels. Runs opens the
 * event's row for every day and turns the rounds, Enter goes into the scene and gives it six
 * seconds to settle, and Play starts the level whose popup is open by then.
 */
#pragma once
#include "activities/scenes/popups/SceneLevelPopup.h"
#include "activities/scenes/SceneEvent.h"
#include "economy/calendar/PopupManager.h"
#include "level/control/Ym_FightManager.h"
#include "map/OnTheMap.h"
#include "userdata/player/MainSave.h"

// The small worlds, and an event whose row runs every day.
class InAScene : public OnTheMap {
protected:
    Ym_FightManager& controller = Ym_FightManager::Instance();

    InAScene() {
        // The name is read at each call, so the row admitted is the one Runs chose last.
        PopupManager::Instance().m_Admits = [this](const PopupDataConfig& row) { return row.resourceName == m_Name; };
        Jump({1, 2, 3});
    }

    SceneEvent& Runs(LevelType type) {
        SceneEvent& event = *SceneEvent::Of(type);
        m_Name = event.Is.name;
        PopupColumns daily = event.Row()->Clone();
        daily.adt = daily.availableLevel = "";
        daily.DisplayRefreshType_enum = Enum_PopupDataConfig_DisplayRefreshType::每天0点刷新;
        PopupManager::Instance().AddRow(daily);
        PopupManager::Instance().TurnRounds();
        MainSave().WriteBool(event.Is.rulesKey, false);
        return event;
    }
    static void Enter(SceneEvent& event) {
        event.Enter();
        Frame::For(6);
    }
    // False means either that no level popup was open or that the fight had not begun six seconds
    // after the start.
    bool Play() { // the level whose popup is open
        auto* popup = YmUIDialogManager::GetDialog<SceneLevelPopup>();
        if (!popup) return false;
        Await(controller.StartFight(popup->m_Start));
        Frame::For(6);
        return controller.FightState() == Ym_FightState::Start;
    }

private:
    std::string m_Name;
};
