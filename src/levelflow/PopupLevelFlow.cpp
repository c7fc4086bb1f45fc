/*
 * Takes a level from its start to its end through covers, popups and bookkeeping. MakeRoom clears
 * the screen when a level starts; Pause and OfferItem hold the level while their popups are open.
 * ShowResult books the result, waits for its turn, opens the popup and leaves WatchResult behind
 * it. Leave books what is still open and gives the scene to GoBack. A missing SceneChange service
 * is allowed for throughout: then there is no cover, and GoBack destroys the scene itself.
 */
#include "levelflow/PopupLevelFlow.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupManager.h"
#include "engine/scene/Scene.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/boosters/Ym_FightUserData.h"
#include "levelflow/boosters/Ym_Popup_ItemBuy.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/pause/Ym_Popup_Pause.h"
#include "levelflow/results/Ym_FightHelper.h"
#include "levelflow/results/Ym_Popup_Lose.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/SceneChange.h"
#include "ui/dialogs/Turn.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

static const TextId CantOpen{9602012};

PopupLevelFlow::PopupLevelFlow() : m_OnStarting(Controller().OnStarting.Add(MakeRoom)) { Service<LevelFlow>::Set(this); }

// ---------------------------------------------------------------- in

Task<> PopupLevelFlow::ShowCover() {
    if (auto* scenes = Service<SceneChange>::Get()) co_await scenes->ShowCover();
}

void PopupLevelFlow::HideCover() {
    if (auto* scenes = Service<SceneChange>::Get()) scenes->HideCover();
}

void PopupLevelFlow::MakeRoom(const LevelStart& start) {
    PopupManager::Instance().ClearAllPopup();
    YmUIDialogManager::OnCloseAllDialog();
    Scene::Clear();                                       // first: a restore's summary gives the bar back as it found it
    if (auto* bar = CurrencyBar::Instance()) bar->Hide(); // or it is loaded meanwhile
    Ym_FightLeftPanelRestore::FlagBuy() = false;
    Ym_Popup_ItemBuy::Set_ZRA_Param(start.id);
}

std::vector<int> PopupLevelFlow::TakeAdvertisedBoosters() {
    return Ym_FightUserData::Instance().TakeUserFightLevelBufItems(Controller().Current());
}

Task<> PopupLevelFlow::TellOfFailure() {
    GoBack(nullptr);
    // The tip waits until the cover is gone, or it could pass unseen beneath it.
    if (auto* scenes = Service<SceneChange>::Get()) co_await Until([scenes] { return !scenes->Covers(); });
    FloatTips::ShowTips(CantOpen());
}

// ---------------------------------------------------------------- held

Task<> PopupLevelFlow::Pause() {
    // A level that is ending can't be paused, and the second test keeps another press from opening
    // a second page.
    if (Controller().Ends() || Controller().IsHeld(Ym_FightManager::Why::Pause)) co_return;
    const Subscription held = Controller().Hold(Ym_FightManager::Why::Pause); // until its page does
    co_await Ym_Popup_Pause::Show();
}

Task<> PopupLevelFlow::OfferItem(int item) {
    // Only a level that has started and isn't already paused may be paused for an offer.
    if (Controller().FightState() != Ym_FightState::Start || Controller().IsPause()) co_return;
    Controller().OnTriggerPause(); // until no dialog is open
    co_await Ym_Popup_ItemBuy::Show(Enum_CD0_GConfig_data(item), {});
}

LevelAnswer PopupLevelFlow::OfferSecondChance(Enum_CF2_1_m mode) {
    using Cause = Ym_Popup_Offer::Cause;
    return Ym_Popup_Offer::Show(mode == Enum_CF2_1_m::时间模式 ? Cause::Time : Cause::Customers);
}

LevelAnswer PopupLevelFlow::OfferContinue(Enum_CF2_1_lc cause) {
    using Cause = Ym_Popup_Offer::Cause;
    return Ym_Popup_Offer::Show(cause == Enum_CF2_1_lc::生气 ? Cause::Angry : cause == Enum_CF2_1_lc::烤糊 ? Cause::Burnt : Cause::Binned);
}

bool PopupLevelFlow::IsAnyDialogShow() { return YmUIDialogManager::IsAnyDialogShow(); }

// ---------------------------------------------------------------- out

static Task<bool> OpenResult(bool won, LevelWin win) {
    // Levels of a special kind have their own result page, won or lost, so they must be sorted out
    // before the two usual popups.
    if (LevelKind::Of(Controller().Current().params.type)) co_return co_await Service<LevelActivities>::Get()->ShowResult(won, win.awards);
    if (won) co_return bool(co_await Ym_Popup_Win::Show(win));
    co_return bool(co_await Ym_Popup_Lose::Show());
}

// Nobody is left alone in a level that is over: not when all dialogs were closed, nor when a retry's interstitial never answers.
static Task<> WatchResult(bool won, Turn turn) {
    auto leave = Controller().WhileRunning([won] { Controller().OnQuitFight(won ? Ym_FightResultState::Win : Ym_FightResultState::Fail); });
    if (!co_await turn.Comes()) co_return; // the player has gone on
    // A lost level gets its popup once more and a new watch on the same turn. A won one isn't
    // shown again: the level is left, as it also is when the popup fails to open.
    if (!won && co_await OpenResult(false, {})) WatchResult(false, turn).Forget();
    else leave();
}

Task<bool> PopupLevelFlow::ShowResult(bool won) {
    LevelWin win;
    // Booking comes before the wait, so the result counts even if its popup never gets a turn.
    if (won) win = Ym_FightHelper::OnFightWin();
    else Ym_FightHelper::OnFightLose();
    m_WinUnsaved = won && !win.saved;
    Turn turn;
    // True here though nothing was opened; false is kept for a popup that failed to open.
    if (!co_await turn.Comes()) co_return true;
    if (!co_await OpenResult(won, std::move(win))) co_return false;
    WatchResult(won, turn).Forget();
    co_return true;
}

void PopupLevelFlow::Leave(Ym_FightResultState result, Node& scene) {
    YmUIDialogManager::OnCloseAllDialog();
    BalanceBar::ShowNothing();
    // The exchange clears the flag first, so a later Leave doesn't book the same win again.
    if (std::exchange(m_WinUnsaved, false)) Ym_FightHelper::OnFightWin(); // the player was asked to make room on the disk
    Ym_FightHelper::OnFightQuit(result);
    GoBack(&scene);
}

void PopupLevelFlow::GoBack(Node* scene) {
    auto* scenes = Service<SceneChange>::Get();
    // When Leave returns true, the change of scene has taken over, and the scene must not be
    // destroyed here as well.
    if (scenes && scenes->Leave(Controller().Current().params.type, scene)) return;
    if (scene) scene->Destroy();
    if (scenes) scenes->HideCover();
}
