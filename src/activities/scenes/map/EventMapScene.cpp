#include "activities/scenes/map/EventMapScene.h"

#include "activities/frame/EventCompletePopup.h"
#include "activities/frame/EventRules.h"
#include "activities/scenes/popups/SceneLevelPopup.h"
#include "app/scenes/SceneLoader.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupManager.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/icons/FloatPanel.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "economy/services/PassScore.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "map/world/MapLevelFontManager.h"
#include "ui/dialogs/TouchBlock.h"

constexpr int LoadingRemoved = int(Enum_CD0_GConfig_event::加载主场景Loading移除);

void EventMapScene::ShowBar() const {
    if (auto* bar = CurrencyBar::Instance()) bar->Show(BarShows());
}

// Near the top of a box of the interface; a point of the scenery as it is seen.
static glm::vec3 TipPlace(const Node& over) {
    return over.HasRect() ? CommonRewardTips::PlaceOver(over) : YmIconAnimationHelper::SeenAt(over);
}

// ---------------------------------------------------------------- coming

void EventMapScene::Awake() {
    Bind(*GetNode());
    m_Event.SetInLevel(false); // one that failed to load again has cost nothing
    m_BarHold = BarHolds::HoldTouch();
    if (auto* bar = CurrencyBar::Instance()) bar->StopThewUpdateAndAdjustThew();
    ShowBar();
    gmNode->SetActive(YmGameConfigManager::Instance().CanShowDebugView());
    m_Camera->TouchDownCallback = WhileAlive(*this, [this] { RemoveTips(); });
    Service<PlayNext>::Set(this);
    YmInputController::AddEscapeListener(*this);
    YmEventDispatcher::Instance().AddEventAction(LoadingRemoved, this, &EventMapScene::OnLoadingRemoved);
}

Task<> EventMapScene::Ready(Node& root) {
    Ref<EventMapScene> scene(root.Get<EventMapScene>());
    co_await MapLevelFontManager::Instance().CacheFontMaterial();
    co_await NextFrame(); // the background has measured itself
    if (!scene) co_return;
    scene->CollectLevelItems();
    co_await scene->Prepare();
    if (scene) scene->Own(scene->m_Event.m_OnNewRun.Add([&view = *scene] { view.UpdateView(); }));
}

void EventMapScene::CollectLevelItems() {
    if (!lvItemContainer) return;
    for (SceneLevelItem* item : lvItemContainer->FindAllIn<SceneLevelItem>(Search::All)) {
        item->m_OnTap = [this] {
            YmDebug::Log("{}LevelItem touched------>", m_Name);
            GoToNextLevel(m_Name + "LevelItem");
        };
        _levelItems.emplace_back(item);
    }
}

void EventMapScene::OnLoadingRemoved(int) {
    YmEventDispatcher::Instance().RemoveEventAction(LoadingRemoved, this, &EventMapScene::OnLoadingRemoved);
    for (FloatPanel* panel : GetNode()->FindAllIn<FloatPanel>(Search::All)) panel->Show();
    Run([this] { return Arrive(); });
}

Task<> EventMapScene::RunArrival(std::function<Task<>()> steps) {
    m_Turn.emplace();
    co_await m_Turn->Comes(); // something may stand already, such as the tracking guide
    try {
        co_await steps();
    } catch (const std::exception& error) { YmDebug::LogError("{}: {}", Label(), error.what()); }
    EndArrival();
}

void EventMapScene::StopArrival() {
    PopupManager::Instance().ClearAllPopup();
    m_Arrival.Stop();
    EndArrival();
}

void EventMapScene::EndArrival() {
    m_Turn.reset();
    m_BarHold.End();
}

// ---------------------------------------------------------------- steps of an arrival

Task<> EventMapScene::CheckThewAnimation() { return CurrencyBar::ChargeLostLives(); }

Task<bool> EventMapScene::ShowPopups(FloatPosition position) {
    co_await PopupManager::Instance().ShowPopup(*m_Turn, position, FloatPosition::Bottom); // those would load one scene over another
    const EventRules::Sheet rules{m_Event.Is.rules, m_Event.Is.rulesKey};
    m_AfterRules = EventRules::NeedShowTips(rules) && co_await m_Turn->Comes();
    if (m_AfterRules) co_await EventRules::ShowTips(rules);
    if (!co_await m_Turn->Comes()) co_return false;
    ShowBar();
    co_return true;
}

Task<> EventMapScene::LeadToLevel(FloatPosition position) {
    if (co_await ShowPopups(position)) OpenLevelPopup(m_Name + (m_AfterRules ? "MapScene.NeedShowGuidePopup" : "MapScene"));
}

Task<bool> EventMapScene::OpenGift(Node& box, Reward reward, Booking::Marks marks, std::string title) {
    auto receipt = Booking::Give(fmt::format("{} gift", GiftsOf()), reward, marks);
    if (!receipt) co_return false;
    m_Event.ProcessZraEvent(*receipt);
    RemoveTips();
    auto param = box.Get<YmRewardGift>()->Param();
    param.boxFlyEndCallback = [gone = Ref<Node>(&box)] { gone->SetActive(false); };
    co_await YmGiftBoxRewardView::ShowReward(param, *receipt, {.title = title});
    co_return true;
}

Task<> EventMapScene::Complete() {
    co_await EventCompletePopup::Show(m_Event.Is.complete);
    if (Alive()) SceneLoader::Instance().LoadingMainScene().Forget();
}

// ---------------------------------------------------------------- levels and gifts

void EventMapScene::ShowLevels(int current) {
    for (auto& item : _levelItems) item->UpdateView(current);
}

SceneLevelItem* EventMapScene::FindLevel(int level) const {
    for (auto& item : _levelItems)
        if (item && item->Level == level) return item.Get();
    YmDebug::LogError("{} has no level {}", Label(), level);
    return nullptr;
}

void EventMapScene::OpenLevelPopup(std::string fromlocation) {
    if (!SceneLoader::Instance().Loading()) SceneLevelPopup::Show(m_Event, std::move(fromlocation)).Forget();
}

void EventMapScene::GoToNextLevel(std::string_view from) {
    StopArrival();
    OpenLevelPopup(std::string(from));
}

void EventMapScene::ShowGiftTips(Node& over, const Reward& gift) {
    Reward listed = gift;
    if (!PassScore::Runs()) listed.passScore = 0;
    m_TippedGift = &over;
    m_TipView->ShowRewardTips(TipPlace(over), listed, [this] { m_TippedGift = nullptr; });
}

void EventMapScene::LateUpdate() {
    if (m_TippedGift) m_TipView->GetNode()->SetWorldPosition(glm::vec2(TipPlace(*m_TippedGift)));
}

// ---------------------------------------------------------------- its buttons

Task<> EventMapScene::OnTipsClicked() {
    co_await EventRules::ShowTips({.key = m_Event.Is.rules});
    if (Alive()) ShowBar();
}

bool EventMapScene::OnEscapePressed() {
    OnReturnClicked();
    return true;
}

void EventMapScene::OnReturnClicked() {
    StopArrival();
    for (FloatPanel* panel : GetNode()->FindAllIn<FloatPanel>(Search::All)) panel->RemoveEventAction();
    SceneLoader::Instance().LoadingMainScene().Forget();
}

void EventMapScene::OnDestroy() {
    EndArrival(); // who still has a Ref keeps no turn
    if (Service<PlayNext>::Get() == this) Service<PlayNext>::Set(nullptr);
}
