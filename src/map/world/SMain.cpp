#include "map/world/SMain.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/lives/Lives.h"
#include "engine/frame/Frame.h"
#include "foundation/core/YmEventDispatcher.h"
#include "map/dialogs/MapNewWorld.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/world/MapLevelItem.h"
#include "map/world/TouchBlock.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"

// A saved world that can't be shown gives way to the last one that can.
static int WorldToStayIn() {
    MapDataManager& data = MapDataManager::Instance();
    MapWorld* saved = data.GetWorld(data.GetCurrentUserStayWorldId());
    return saved && saved->IsOpened() && saved->IsWorldUnlocked() ? saved->world_id : data.GetLastUnlockedWorldID();
}

void SMain::GameStart(std::function<void()> complete, int worldId) {
    m_MainProcess.Stop();
    BuildMap(std::move(complete), worldId ? worldId : WorldToStayIn()).Forget();
}

Task<> SMain::BuildMap(std::function<void()> complete, int worldId) {
    co_await m_Map->InitMapScene(worldId);
    if (!Alive()) co_return;
    if (!m_Map->CurrentWorldConfig()) {
        Frame::Quit(1); // the log says what is missing
        co_return;
    }
    PlaceCamera();
    WaitLoadingRemoved();
    if (complete) complete();
}

void SMain::WaitLoadingRemoved() {
    if (auto* bar = CurrencyBar::Instance()) bar->StopThewUpdateAndAdjustThew();
    YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除), this, &SMain::OnLoadingToMapRemoved);
}

void SMain::OnLoadingToMapRemoved(int eventID) {
    YmEventDispatcher::Instance().RemoveEventAction(eventID, this, &SMain::OnLoadingToMapRemoved);
    YmSaveManager::Instance().CanUpdateExitTime = true;
    m_MainProcess = StartRoutine(MainProcess());
}

void SMain::OnBtnMap() {
    m_Map->AfterFinalStageGift([] { WorldChoosePage::Show().Forget(); });
}

// ---------------------------------------------------------------- each time the map is seen

// On the level that was just played, else on the one to play.
void SMain::PlaceCamera() {
    MapDataManager& data = MapDataManager::Instance();
    auto& result = data.CurrentUserFightResultData;
    if (MapLevelItem* played = result && result->levelConfig ? m_Map->GetMapLevelItemByLv(result->levelConfig->level) : nullptr)
        m_Map->AdjustCameraPosition(played->GetNode()->WorldPosition());
    else if (m_Map->CurrentWorldConfig()->world_id == data.GetLatestWorld()) m_Map->LocateToBlueLevel(false, false);
    else m_Map->LocateToStageGiftBox(false);
}

Task<> SMain::MainProcess() {
    m_Map->EnableEscapePress = false;
    if (MapNewWorld* boat = m_Map->NewWorldBtn()) boat->UpdateView();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::ALL);
    {
        TouchBlock block;
        co_await m_Map->CheckKeyAnimation();
        co_await ChargeReservedLives();
    }
    co_await m_Map->CheckKitchenUnlockAnimation();
    MapDataManager::Instance().CurrentUserFightResultData.reset();
    m_Map->EnableEscapePress = true;
}

Task<> SMain::ChargeReservedLives() {
    Lives::ChargeReserved();
    auto* bar = CurrencyBar::Instance();
    if (!bar) co_return;
    Completion<> counted, broken;
    bar->CheckBrokenAnimation([counted]() mutable { counted.Set(); }, [broken]() mutable { broken.Set(); });
    co_await counted;
    co_await broken;
}
