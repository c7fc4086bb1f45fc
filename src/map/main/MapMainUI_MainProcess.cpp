// MapMainUI: what happens each time the map appears.
#include "app/rating/RateUsManager.h"
#include "app/services/ProfilePages.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/ActivityStatusManager.h"
#include "economy/calendar/PopupManager.h"
#include "economy/comeback/RerunRewardDialog.h"
#include "economy/comeback/YmNewVersionRewardDialog.h"
#include "economy/icons/FloatItem.h"
#include "economy/icons/FloatPanel.h"
#include "economy/services/Store.h"
#include "engine/input/Input.h"
#include "foundation/core/Safely.h"
#include "map/dialogs/MapNewWorld.h"
#include "map/main/MapMainUI.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/map/MapDataManager.h"

namespace {

constexpr float GuideDelay = 0.5f, RestoreDelay = 1;
constexpr float GlideSeconds = 0.6f; // the new key and the next level are seen before its popup covers them

struct Launch {
    bool isLaunchMode = true; // until the purchases had their one chance to be restored, on a map with a network
};

bool ShowsLatestWorld() {
    return MapMainUI::CurrentGameMapScene().CurrentWorldConfig()->world_id == MapDataManager::Instance().GetLatestWorld();
}

void LookAtNextLevel(bool glide) {
    if (ShowsLatestWorld()) MapMainUI::CurrentGameMapScene().LocateToBlueLevel(glide, false);
    else MapMainUI::CurrentGameMapScene().LocateToStageGiftBox(glide);
}

} // namespace

// On the level that was just played. After the very first one, and without any, on the one to play.
void MapMainUI::PlaceCamera() {
    const auto& result = MapDataManager::Instance().CurrentUserFightResultData;
    const MapLevel* level = result ? result->levelConfig : nullptr;
    MapLevelItem* played = level && level->GetLevelString() != "1_1_1" ? CurrentGameMapScene().GetMapLevelItemByLv(level->level) : nullptr;
    if (played) CurrentGameMapScene().AdjustCameraPosition(played->GetNode()->WorldPosition());
    else LookAtNextLevel(false);
}

void MapMainUI::ShowMainUIAndCheckMainProcess() {
    m_Again.Stop(); // a day that began while the map was loading: this one does all
    m_MainProcess.Stop();
    m_MainProcess = StartRoutine(MainProcess(true));
}

void MapMainUI::RunAgain() {
    if (GameMapScene::Instance() && !m_Again.Running()) m_Again = StartRoutine(AwaitCalm()); // a map that is away runs when it is back
}

Task<> MapMainUI::AwaitCalm() {
    co_await Until([] { return Input::Touches().empty() && !Input::MouseHeld(); }); // a turn would take the map out of the player's hand
    Turn turn;
    if (!co_await turn.Comes()) co_return;
    m_MainProcess.Stop();
    m_MainProcess = StartRoutine(MainProcess(false));
}

Task<> MapMainUI::MainProcess(bool arrives) {
    PopupManager::Instance().TurnRounds();
    GameMapScene& map = CurrentGameMapScene();
    Turn turn; // shared by all that opens by itself now
    if (MapNewWorld* boat = map.NewWorldBtn()) boat->UpdateView();
    if (auto* profile = Service<ProfilePages>::Get()) profile->UpdateAvatars();
    co_await NextFrame(); // who came from another world to play goes first

    // ---- what was won
    co_await Safely(ShowMainUI());
    co_await Safely(CheckKeyAndActivityAnimation());
    if (co_await turn.Comes()) co_await Safely(YmNewVersionRewardDialog::Show());
    if (co_await turn.Comes()) co_await Safely(RerunRewardDialog::Show());

    // ---- what was lost, and what has ended
    co_await Safely(CheckThewAnimation());
    turn.Rest(); // a day's tasks are many tips
    co_await Detached(CheckDailyTaskTips());
    co_await Safely(ActivityStatusManager::CheckActivityStatus(turn));
    co_await Safely(map.CheckKitchenUnlockAnimation(turn));

    // ---- one of four: the map's lesson, an icon's lesson, the rating request, the popups
    if (co_await turn.Comes() && !co_await Safely(CheckMapGuide()) && !co_await Safely(CheckFloatItemGuide()) &&
        !RateUsManager::Instance().ShowRatiing()) {
        co_await Safely(PopupManager::Instance().ShowPopup(turn));
        if (co_await turn.Comes() && arrives) co_await Safely(OnPopupActionComplete(turn)); // else the map stays where the player looks
    }
    turn.End();
    co_await OnMainProcessComplete();
}

// ---------------------------------------------------------------- the steps

Task<> MapMainUI::CheckKeyAndActivityAnimation() {
    co_await FloatPanel::AllBuilt();
    Task<> collecting = FloatItem::CheckCollectionAnimations();
    co_await CurrentGameMapScene().CheckKeyAnimation();
    co_await collecting;
}

Task<> MapMainUI::CheckThewAnimation() { return CurrencyBar::ChargeLostLives(); }

Task<> MapMainUI::CheckDailyTaskTips() { return ActivityStatusManager::ShowTips(); }

Task<bool> MapMainUI::CheckMapGuide() {
    if (!CurrentGameMapScene().ExistUserGuide()) co_return false;
    co_await Seconds(GuideDelay);
    co_await CurrentGameMapScene().ShowUserGuide();
    co_return true;
}

Task<bool> MapMainUI::CheckFloatItemGuide() {
    YmBaseSDKManager::Instance().getUMPStatus();
    co_await FloatPanel::AllBuilt(); // the settlement may have changed them
    FloatItem* icon = FloatItem::FirstThatNeedsGuide();
    if (!icon) co_return false;
    co_await icon->ShowGuide();
    co_return true;
}

// After a won newest level, the next one offers itself.
Task<> MapMainUI::OnPopupActionComplete(Turn turn) {
    MapDataManager& data = MapDataManager::Instance();
    GameMapScene& map = CurrentGameMapScene();
    const auto& result = data.CurrentUserFightResultData;
    if (!result) LookAtNextLevel(true);
    const MapLevel* won = result && result->success && result->isBlueLevel ? result->levelConfig : nullptr;
    if (!won || won->WorldId != data.GetLatestWorld() || won->kitchen != data.GetLatestKitchen()) co_return;
    if (!map.CurrentWorldConfig()->FindBlueLevel()) co_return;

    map.LocateToBlueLevel(true, false);
    co_await Seconds(GlideSeconds);
    if (co_await turn.Comes()) map.OpenBlueLevelPopup();
}

Task<> MapMainUI::OnMainProcessComplete() {
    MapDataManager::Instance().CurrentUserFightResultData.reset();
    co_await Seconds(RestoreDelay);
    CheckRestore();
}

void MapMainUI::CheckRestore() {
    auto* store = Service<Store>::Get();
    if (!store) return;
    store->DeliverOwed(); // on each map: a save may have been chosen on the last one
    if (LocalPhone::Instance().IsNetworkReachable() && std::exchange(Instances::Of<Launch>().isLaunchMode, false))
        store->RestorePurchases(false);
}
