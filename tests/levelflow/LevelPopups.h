/*
 * Gives popup tests a prepared player and short verbs to open, win and lose levels and to wait for
 * what appears on screen. The waiting helpers step frames themselves, because nothing in the game
 * moves between two lines of a test otherwise. Tests open a level first, then end it with Win or
 * Lose, which return once the end was announced or the lose popup stands.
 */
#pragma once
#include "economy/lives/Lives.h"
#include "economy/Money.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/dev/FakeEvents.h"
#include "levelflow/PopupLevelFlow.h"
#include "levelflow/start/LevelOnMap.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"

// A player at the end of the second kitchen, with 50 diamonds, five lives and all boosters open. The first kitchen has one star a level.
class LevelPopups : public Money {
protected:
    using State = Ym_FightState;

    Ym_FightManager& controller = Ym_FightManager::Instance();
    int starts = 0;
    // Declared after the controller and the counter because its initialiser uses both. A test can
    // thus tell one restart from two.
    Subscription counts = controller.OnStarted.Add([this](const LevelStart&) { ++starts; });

    LevelPopups() {
        Await(MapDataManager::Instance().JumpToLevle(MapPlace{1, 2, 25, 0}, {.updateCurrentWorldInfo = true}));
        PopupLevelFlow::Instance();
        Bar();
    }

    static const MapLevel& OnMap(int kitchen, int level) { return *MapDataManager::Instance().GetLevelCfg(1, kitchen, level); }
    static int Diamonds() { return Balances::Now().diamonds; }
    static int Coins() { return Balances::Now().coins; }
    static bool Until(const std::function<bool()>& condition, float seconds = 10) {
        // The condition is checked before the first frame, so something already true costs no
        // time. Time is the engine's, not the wall clock's.
        for (double end = Time::Now() + seconds; !condition(); Frame::Step())
            if (Time::Now() > end) return false;
        return true;
    }
    // Looks up to 40 times, a quarter second apart, so about ten seconds. The second look after
    // the opening rejects a node that has already vanished again.
    static bool Comes(std::string_view path) {
        for (int tries = 0; tries < 40 && !Seen(path); ++tries) Frame::For(0.25f);
        Frame::For(0.35f); // it has opened
        return Seen(path);
    }
    static int Reported(std::string_view event) {
        return int(std::ranges::count_if(LocalPhone::Instance().Calls(),
                                         [&](auto& call) { return !call.arguments.empty() && TextOf(call.arguments[0]) == event; }));
    }

    void ShowStart(int kitchen, int level) {
        Ym_Popup_Level::Show(OnMap(kitchen, level)).Forget();
        ASSERT_TRUE(Comes("BtnGroup/btn_play"));
    }
    bool Runs() {
        return Until([&] { return controller.FightState() == State::Start && controller.FightMono(); });
    }
    // The start being finished isn't enough, so this also waits until the level takes play.
    void Open(LevelStart start) {
        Await(controller.StartFight(std::move(start)));
        ASSERT_TRUE(Runs());
    }
    void Open(int level) { Open(LevelOnMap(OnMap(1, level))); }
    void OpenBlue() {
        LevelStart start = LevelOnMap(OnMap(1, 7));
        start.params.isBlueLevel = true;
        Open(start);
    }
    void Win(int coins, int combos) {
        controller.FightData()->m_CurrentBasicCoin = coins;
        controller.FightData()->m_CurrentCoinCombo = combos;
        bool ended = false;
        // Listens before triggering the win, so an end announced within that call is heard too.
        // The flag is declared first because it must outlive the subscription that writes to it.
        Subscription hears = controller.OnEnded.Add([&](Ym_FightResultState) { ended = true; });
        controller.OnGMTriggerWin();
        ASSERT_TRUE(Until([&] { return ended; }));
    }
    void Lose() {
        controller.OnTriggerLose();
        ASSERT_TRUE(Comes("btn_retry"));
    }
};
