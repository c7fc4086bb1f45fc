/*
 * A base for tests that need the map scene itself. The constructor waits for the boot moments and
 * the currency bar and holds back automatic popups; a test then sets up the player and calls Open.
 */
#pragma once
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupManager.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/SmallWorlds.h"
#include "userdata/start/BootMoment.h"

// The small worlds' levels on Maple Bay's road.
class OnTheMap : public SmallWorlds {
protected:
    OnTheMap() {
        Await(BootMoment::PassAll());
        Await(CurrencyBar::Load());
        PopupManager::Instance().m_Admits = [](const PopupDataConfig& row) { return !row.needAutoPopup; }; // nothing opens by itself
    }

    // Dereferences the current scene, so Open has to come first.
    static GameMapScene& Shown() { return *GameMapScene::Instance(); }
    static void Open(float seconds = 4) {
        // The load isn't awaited but carried by the frames below, so a short time such as 0.1
        // returns in the midst of the arrival.
        SceneLoader::Instance().ReloadMainScene().Forget();
        Frame::For(seconds);
    }
    template <class Dialog>
    static bool IsOpen() {
        return bool(YmUIDialogManager::GetDialog<Dialog>());
    }
    static void Back(float seconds) {
        YmInputController::DispatchEscapePressedEvent();
        Frame::For(seconds);
    }
};
