#include "level/control/Ym_FightManager.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "foundation/core/Safely.h"
#include "level/control/LevelReport.h"
#include "level/control/Ym_DynamicDifficulty.h"
#include "level/control/Ym_FightMono.h"
#include "level/control/Ym_FightMusic.h"
#include "level/customers/Ym_FightOrder.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/saves/AllOrNothing.h"

using State = Ym_FightState;

static const AssetKey levelScene("Assets/Kitchen/KitchenFight/Fight.prefab");

namespace {
// ---- seconds between two moments
constexpr float FirstSeconds = 3;                              // of a level: nothing asks for a pause
constexpr float PopupLoadSeconds = 1, NextPopupSeconds = 0.3f; // until one that was asked for stands; from one to the next
constexpr float GoalMissedSeconds = 0.5f, LossSeconds = 0.15f, GivenUpSeconds = 0.05f, WinEffectSeconds = 1.2f; // before the result

// The pictures of one kitchen stay loaded, for a retry and the next level; those of the one before go.
struct KeptKitchen {
    std::string folder;
    void Is(const std::string& next) {
        if (!folder.empty() && folder != next) Assets::Release(folder);
        folder = next;
    }
};

// A booster that runs unlimited is taken in that form.
std::vector<int> SpareTheStock(std::vector<int> items) {
    for (int& item : items)
        if (GUserData::IsBaseItem(GUserData::Item(item)) && GUserData::Instance().HaveItemUnlimited(GUserData::Item(item), false))
            item = int(GUserData::GetItemUnlimited(GUserData::Item(item)));
    return items;
}
} // namespace

bool Ym_FightManager::IsMisTapMode() { return GUserData::Instance().GetConfigValueIntP1(GUserData::Key::S_误点模式) != 0; }

bool Ym_FightManager::IsLessonActive() {
    auto* lessons = Service<LevelLessons>::Get();
    return lessons && lessons->IsActive();
}
bool Ym_FightManager::CheckRunOutLesson(Enum_CF2_1_m mode) {
    auto* lessons = Service<LevelLessons>::Get();
    return lessons && lessons->CheckRunOut(mode);
}

void Ym_FightManager::SetState(State state) {
    m_FightState = state;
    Log::Info("战斗状态切换：{}", TextOf(state));
}

// ---------------------------------------------------------------- start

Task<bool> Ym_FightManager::StartFight(LevelStart start) {
    if (m_Loading) co_return false; // one start at a time
    m_Loading = true;
    m_Start = std::move(start);
    ++m_Run;
    static_cast<LevelRun&>(*this) = {};
    SetState(State::Init);
    auto* flow = Service<LevelFlow>::Get();
    bool good = false;
    try {
        if (flow) co_await flow->ShowCover();
        if (m_Start.startLoading) std::exchange(m_Start.startLoading, nullptr)();
        OnStarting.Call(m_Start);
        if (auto kind = LevelKind::Of(m_Start.params.type); kind && kind->blue) m_Start.params.isBlueLevel = true;
        m_Start.params.m_ActDataList.clear(); // a retry brings those of the last start
        if (auto* activities = Service<LevelActivities>::Get()) Safely("an event of the level", [&] { activities->CheckAct(m_Start); });
        good = co_await Load();
    } catch (const std::exception& error) { Log::Error("level: {}", error.what()); }
    m_Loading = false;
    TouchEnable = true;
    if (!good) {
        if (m_FightMono && !m_FightMono->GetNode()->ActiveSelf()) m_FightMono->GetNode()->Destroy(); // half made
        SetState(State::ErrorLoadData);
        if (flow) flow->OnStartFailed();
        co_return false;
    }
    Pay();
    ReportStart(m_Start.id);
    OnStarted.Call(m_Start);
    if (flow) flow->HideCover();
    YmKitchenSoundsManager::Play(Sound::LevelStart);
    m_FightMono->Open();
    m_Away = Lifecycle::Paused() || !EventSystem::Get().Focused(); // since it was loaded
    co_return true;
}

// Only a level that is there costs its boosters and its life.
void Ym_FightManager::Pay() {
    auto* flow = Service<LevelFlow>::Get();
    auto advertised = flow ? flow->TakeAdvertisedBoosters() : std::vector<int>();
    AllOrNothing::Write([&] {
        m_DataManager->Items.InitUsingItemList(m_Start.items, advertised, m_Start.params.isBlueLevel);
        if (m_Start.CostsLife()) GUserData::Instance().IncreaseTempThewCostValue();
    });
}

Task<bool> Ym_FightManager::Load() {
    const LevelId& id = m_Start.id;
    const std::string room = Ym_FightDataLoader::ParseKitchenAssetPath(id.world, id.kitchen) + "/GameLv.prefab";
    if (!Assets::Exists(room)) {
        Log::Error("加载餐厅[{}]{}-{}的数据失败1", TextOf(m_Start.params.type), id.world, id.kitchen);
        co_return false;
    }
    Instances::Of<KeptKitchen>().Is(room.substr(0, room.rfind('/') + 1));
    if (m_FightMono) m_FightMono->GetNode()->Destroy();
    m_DataManager = nullptr;
    const std::string music = LevelKind::Of(m_Start.params.type).value_or(LevelKind()).music;
    Ref<AudioClip> tune;
    if (!music.empty()) tune = co_await YmGameResManager::LoadAssetAsync<AudioClip>(music);
    Ym_FightMusic::SetMusicEx(tune);
    m_Start.items = SpareTheStock(m_Start.items);
    m_FightConfig = co_await Ym_FightDataLoader::Instance().LoadKitchenData(id.world, id.kitchen, m_Start.params.type);
    if (!m_FightConfig || !m_FightConfig->Loaded()) {
        Log::Error("加载餐厅[{}]{}-{}的数据失败1", TextOf(m_Start.params.type), id.world, id.kitchen);
        co_return false;
    }
    TakeDifficulty(); // its table has come with the kitchen's
    std::uint64_t seed = m_Start.seed.value_or(Random::Shared().Next());
    Log::Info("level {}-{}-{} star {}, seed {}", id.world, id.kitchen, id.level, id.star, seed);
    m_DataManager = std::make_unique<Ym_FightDataManager>(*m_FightConfig, id, m_Start.params.type, seed);
    if (!m_DataManager->Init(m_Start.lvConfig, m_Start.params)) {
        Log::Error("加载餐厅[{}]{}-{}的数据失败2", TextOf(m_Start.params.type), id.world, id.kitchen);
        co_return false;
    }
    TakeUpgrades();
    const CF1::Helper& parameters = *m_FightConfig->m_CF1_Cfg;
    for (auto& device : m_DataManager->Devices()) m_DataManager->SetDeviceLvById(device->Id, parameters.GetDeviceMinLv(device->Id));
    for (auto food : m_DataManager->Foods()) m_DataManager->SetFoodLvById(food.Id, parameters.GetFoodMinLv(food.Id));
    m_FightConfig->InitDynamicParam();
    if (m_FightConfig->IsVisualConfigLoaded())
        Log::Info("餐厅[{}]{}-{}，启用可视化配置", TextOf(m_Start.params.type), id.world, id.kitchen);
    co_await m_DataManager->Queue.InitCustomer();
    co_await Ym_FightStory::InitStory();

    Ref<Template> scene = co_await YmGameResManager::LoadPrefab(levelScene);
    Ref<Template> kitchen = co_await YmGameResManager::LoadPrefab(room);
    if (!scene || !kitchen) co_return false;
    Node* root = scene->Instantiate();
    root->SetActive(false);
    m_FightMono = root->GetOrAdd<Ym_FightMono>();
    m_DataManager->SetFightMono(m_FightMono.Raw());
    kitchen->Instantiate(root->Find("Scene"));
    if (!co_await m_FightMono->Init(*m_DataManager)) co_return false;
    root->SetActive(true);
    co_return true;
}

void Ym_FightManager::TakeDifficulty() {
    Ym_DynamicDifficulty& difficulty = Ym_DynamicDifficulty::Instance();
    if (!difficulty.Enable) return;
    const LevelId& id = m_Start.id;
    bool mainLine = m_Start.params.type == LevelType::MainLine;
    if (mainLine) difficulty.Init();
    m_Start.params.DynamicDifficultyConfig = mainLine ? difficulty.GetDDDData(id.world, id.kitchen, id.level, id.star) : std::nullopt;
}

// Main-line kitchens are as far as the player upgraded them. Those of some events follow their level table.
void Ym_FightManager::TakeUpgrades() {
    const LevelId& id = m_Start.id;
    GUserFightData& upgrades = GUserFightData::Instance();
    LevelType type = m_Start.params.type;
    if (id.star == 1) // a new device gleams
        for (int device : m_DataManager->LevelCfg->UnlockDeviceList) upgrades.SetUpgradeEffect(id.world, id.kitchen, device);
    if (type == LevelType::MainLine || type == LevelType::Pink) {
        for (const CF6& row : m_FightConfig->m_CF6_Upgrade->data) {
            int star = upgrades.GetUpgradeStar(id.world, id.kitchen, row.id);
            for (int target : row.UpgradeIdList)
                if (upgrades.GetUpgradeTargetStar(id.world, id.kitchen, target) != star)
                    upgrades.SetUpgradeTargetStar(id.world, id.kitchen, target, star, true);
        }
        auto level = [&](int target) { return std::min(3, upgrades.GetUpgradeTargetStar(id.world, id.kitchen, target)); };
        for (auto& device : m_DataManager->Devices()) m_DataManager->SetDeviceLvById(device->Id, level(device->Id));
        for (auto food : m_DataManager->Foods()) m_DataManager->SetFoodLvById(food.Id, level(food.Id));
    } else if (auto kind = LevelKind::Of(type); kind && kind->devicesFromTable) {
        int number = m_Start.lvConfig ? m_Start.lvConfig->lv : id.level;
        upgrades.ClearAllUpgradeStar(id.world, id.kitchen);
        for (const CF2_1& row : m_FightConfig->m_CF2_1_Level->data) {
            if (row.lv > number) continue;
            for (int device : row.UnlockDeviceList) m_DataManager->SetDeviceLvById(device, 1);
            for (auto& order : row.UpgradeOrderList) {
                const CF6* upgrade = m_FightConfig->GetUpgradeConfigById(order.Id);
                if (!upgrade) continue;
                for (int device : upgrade->UpgradeDeviceIdList) m_DataManager->SetDeviceLvById(device, order.Star + 1);
                for (int food : upgrade->UpgradeFoodIdList) m_DataManager->SetFoodLvById(food, order.Star + 1);
            }
        }
    }
}

void Ym_FightManager::OnStart() {
    if (m_FightState != State::Init || m_Opening || !m_DataManager) return;
    m_Opening = true;
    const LevelId& id = m_Start.id;
    bool first = m_Start.params.type == LevelType::MainLine && id.star == 1; // stories are told once
    WaitStart(first ? Ym_FightStory::Find(id.world, id.kitchen, id.level) : nullptr).Forget();
}

Task<> Ym_FightManager::WaitStart(const std::vector<const CD2_2*>* story) {
    int run = m_Run;
    if (story) co_await m_FightMono->m_Story->StartStory(*story);
    if (run != m_Run || !m_DataManager) co_return;
    ShowUpgrades();
    m_FightMono->m_TopTargetBar->OnUpdateIcon();
    bool boosters = m_FightMono->m_TopItemBufBar->ShowItemUse() > 0;
    co_await Seconds(boosters ? 1.6f : 0.1f); // one sees which are in force
    if (run != m_Run) co_return;
    SetState(State::Start);
    if (m_Start.params.isBlueLevel) GUserData::Instance().ClearItemBufList(); // they were for this level
    if (auto* activities = Service<LevelActivities>::Get()) activities->OnRunning(m_Start);
    if (auto* lessons = Service<LevelLessons>::Get()) lessons->CheckStart();
    auto kind = LevelKind::Of(m_Start.params.type);
    bool newFoods = kind ? kind->teachesFoods : m_Start.params.type == LevelType::MainLine && m_Start.id.star == 1;
    if (std::exchange(FoodGuideDisableFlag, false)) newFoods = false;
    TouchEnable = !newFoods || !m_DataManager->m_FoodGuide1List; // a dish's lesson counts on the kitchen as it was set up
    co_await Seconds(0.05f);
    if (run != m_Run) co_return;
    TouchEnable = true;
    if (newFoods && !IsLessonActive()) m_FightMono->m_guide_food->StartGuides();
    co_await Seconds(0.5f);
    if (run == m_Run) m_FightMono->StartFight();
}

// What was bought since the last visit gleams.
void Ym_FightManager::ShowUpgrades() {
    const LevelId& id = m_Start.id;
    GUserFightData& upgrades = GUserFightData::Instance();
    bool any = false;
    for (auto& device : m_DataManager->Devices()) {
        if (!upgrades.IfUpgradeEffect(id.world, id.kitchen, device->Id)) continue;
        upgrades.ClearUpgradeEffect(id.world, id.kitchen, device->Id);
        device->PlayerUpgradeEffect();
        any = true;
    }
    if (any) YmKitchenSoundsManager::Play(Sound::UpgradeShow);
}

void Ym_FightManager::OnQuitFight(Ym_FightResultState result) {
    if (!m_DataManager || !m_FightMono || !m_FightMono->Enabled()) return;
    if (result == Ym_FightResultState::Pause && m_Start.params.type == LevelType::MainLine)
        Ym_DynamicDifficulty::Instance().AddLoseCount(m_Start.params.DynamicDifficultyConfig); // given up counts as lost
    m_DataManager->Scripts.Visual_StopAll();
    m_FightMono->SetEnabled(false); // it stands still until it is covered
    TouchEnable = false;
    ++m_Run;
    if (auto* flow = Service<LevelFlow>::Get()) flow->Leave(result, *m_FightMono->GetNode());
    else m_FightMono->GetNode()->Destroy();
    m_FightMono = nullptr;
    OnLeft.Call(result);
}

LevelStart Ym_FightManager::Again(std::vector<int> items) const {
    LevelStart again = m_Start;
    again.items = std::move(items);
    again.seed.reset();
    return again;
}

void Ym_FightManager::OnRetry(std::vector<int> items) {
    if (m_Loading) return;
    Go([this, again = Again(std::move(items))]() -> Task<> {
        if (!co_await StartFight(again)) OnLeft.Call(Ym_FightResultState::Fail);
    }).Forget();
}

// ---------------------------------------------------------------- one tick

bool Ym_FightManager::EnableTouch() const {
    return TouchEnable && m_FightState == State::Start && m_Holds->empty() && m_DataManager->IsTimeLeft();
}

void Ym_FightManager::OnUpdate(float dt) {
    m_FightDuration += dt;
    if (m_FightState == State::Start || m_FightState == State::Pause) OnUpdateStart(dt);
    else if (Ends() && m_FightState != State::ErrorLoadData) OnUpdateEnd(dt);
}

void Ym_FightManager::OnUpdateStart(float dt) {
    WatchDialogs(dt);
    const bool held = !m_Holds->empty(), paused = held && m_Holds->size() > m_Holds->count(Why::Lesson);
    if (const State state = paused ? State::Pause : State::Start; state != m_FightState) SetState(state);
    if (!paused) m_FightStartDuration += dt;
    if (held) {
        m_DataManager->OnUpdatePause();
        if (IsHeld(Why::Lesson) || IsHeld(Why::Offer)) m_DataManager->Waits.Step(); // what is in the air lands, and is paid
        return;
    }
    if (m_FightStartDuration < FirstSeconds) m_PauseAsked = m_Away; // so early, only for who is still away then
    else if (std::exchange(m_PauseAsked, false) && OnShowPauseDialog()) return;
    m_WaitFightEnd = 0;
    if (m_ComboCount > 0 && (m_ComboSeconds -= dt) < 0) m_ComboCount = 0, m_ComboSeconds = 0;
    m_DataManager->OnUpdateFighting(dt);
}

// They know nothing of levels.
void Ym_FightManager::WatchDialogs(float dt) {
    if (auto* flow = Service<LevelFlow>::Get(); flow && flow->IsAnyDialogShow()) {
        m_DialogGone = 0;
        if (m_Dialog) return;
        Log::Info("战斗有弹窗暂停...");
        m_Dialog = Hold(Why::Dialog);
    } else if (m_Dialog && (m_DialogGone += dt) > NextPopupSeconds) {
        Log::Info("战斗恢复...");
        m_Dialog.End();
    }
}

void Ym_FightManager::OnUpdateEnd(float dt) {
    m_DataManager->OnUpdateFighEnd(dt);
    m_WaitFightEnd += dt;
    if (m_FightState == State::End) {
        if (m_DataManager->IsWin()) {
            ShowWin();
        } else if (m_WaitFightEnd > GoalMissedSeconds) {
            SetState(State::WaitQuit);
            OnFailed(LossSeconds);
        }
    } else if (m_FightState == State::WaitEnd && m_WaitFightEnd > WinEffectSeconds) {
        SetState(State::WaitWin);
        OnWin();
    }
}

// ---------------------------------------------------------------- held and released

void Ym_FightManager::OnPause() { m_PauseAsked = !IsPause() && !IsLessonActive(); }
void Ym_FightManager::OnAway(bool away) {
    m_Away = away;
    OnPause();
}
bool Ym_FightManager::OnShowPauseDialog() {
    auto* flow = Service<LevelFlow>::Get();
    if (!flow || Ends() || IsPause() || IsLessonActive()) return false;
    OnTriggerPause();
    flow->ShowPause();
    return true;
}
void Ym_FightManager::OnTriggerPause() {
    m_Dialog = Hold(Why::Dialog);
    m_DialogGone = -PopupLoadSeconds;
}
void Ym_FightManager::OnGuideTriggerPause() { m_Lesson = Hold(Why::Lesson); }
void Ym_FightManager::OnGuideTriggerContinue() { m_Lesson.End(); }

void Ym_FightManager::OnTriggerContinue(const std::vector<int>& items) {
    Log::Info("玩家触发继续战斗");
    if (!m_DataManager || Ends()) return;
    using Item = Enum_CD0_GConfig_data;
    LoseConditionType = {};
    bool doubles = std::ranges::any_of(items, [](int item) { return item == int(Item::双倍收入) || item == int(Item::双倍收入无限); });
    bool coins = m_DataManager->LevelCfg->t_enum == Enum_CF2_1_t::获得一定金币;
    if (doubles && coins && !m_DataManager->Items.IsUsingItem(Item::双倍收入)) m_DataManager->OnDoubleCoin();
    m_FightMono->m_TopItemBufBar->OnFightUsingItem(m_DataManager->Items.AddUsingItem(SpareTheStock(items)));
    m_FightMono->m_TopTargetBar->OnUpdateIcon();
}

void Ym_FightManager::OnContinue(const std::vector<int>& items) {
    Offer.End();
    for (auto& device : m_DataManager->Devices()) device->RestAllFoodStatus();
    m_DataManager->ResetCustomerPatience();
    ++m_DataManager->m_RetryCount;
    OnTriggerContinue(items);
    OnGuideTriggerContinue();
}

// ---------------------------------------------------------------- the end

void Ym_FightManager::OnTriggerFightOver() {
    if (Ends()) return;
    m_WaitFightEnd = 0;
    SetState(State::End);
}
void Ym_FightManager::OnTriggerLose() {
    if (Ends()) return;
    SetState(State::WaitQuit);
    OnFailed(GivenUpSeconds);
}

void Ym_FightManager::OnGMTriggerWin() {
    if (m_FightMono && !Ends()) ShowWin();
}
void Ym_FightManager::ShowWin() {
    m_WaitFightEnd = 0;
    SetState(State::WaitEnd);
    YmKitchenSoundsManager::Play(Sound::LevelWon);
    m_FightMono->m_Eff_Win->SetActive(true);
}

void Ym_FightManager::OnFailed(float delay) {
    m_DataManager->Waits.After(delay, [this] {
        const Ym_FightLevelParams& params = m_Start.params;
        if (params.type == LevelType::MainLine) Ym_DynamicDifficulty::Instance().AddLoseCount(params.DynamicDifficultyConfig);
        End(false);
    });
}
void Ym_FightManager::OnWin() {
    m_LevelLoseCount.erase(Key(m_Start.id));
    if (m_Start.params.type == LevelType::MainLine) Ym_DynamicDifficulty::Instance().AddWinCount(m_Start.params.DynamicDifficultyConfig);
    CountTask(101, 1);
    if (StartsOf(m_Start.id) <= 1) CountTask(102, 1);
    if (auto* activities = Service<LevelActivities>::Get())
        for (auto [type, count] : m_DailyTaskProgress) activities->CountTask(type, count);
    End(true);
}

// What the level earned is fixed before anybody shows it.
void Ym_FightManager::End(bool won) {
    if (std::exchange(m_Ended, true)) return;
    m_FightWin = won;
    Ym_FightTestData& figures = m_DataManager->Figures;
    figures.TargetCount = m_DataManager->m_CurrentTargetValue;
    figures.Coin = m_DataManager->m_CurrentBasicCoin;
    figures.ComboCoin = m_DataManager->m_CurrentCoinCombo;
    figures.CoinTotal = figures.Coin + figures.ComboCoin;
    auto result = won ? Ym_FightResultState::Win : Ym_FightResultState::Fail;
    OnEnded.Call(result);
    Go([this, result, run = m_Run]() -> Task<> {
        bool shown = false;
        try {
            if (auto* flow = Service<LevelFlow>::Get()) shown = co_await flow->ShowResult(result == Ym_FightResultState::Win);
        } catch (const std::exception& error) { Log::Error("result of a level: {}", error.what()); }
        if (!shown && run == m_Run) OnQuitFight(result);
    }).Forget();
}

bool Ym_FightManager::ShowItemTip(const LevelId& id) const {
    auto found = m_LevelLoseCount.find(Key(id));
    return found != m_LevelLoseCount.end() && found->second % 2 == 0;
}

// ---------------------------------------------------------------- lose conditions

bool Ym_FightManager::Forbids(Enum_CF2_1_lc condition, Enum_CF2_1_lc cause) {
    static constexpr int causes[] = {0, 1, 2, 4, 1 | 2, 1 | 4, 2 | 4, 1 | 2 | 4};
    return int(condition) >= 0 && int(condition) < 8 && (causes[int(condition)] & causes[int(cause)]);
}

// Not when the level ends anyway, nor when something that happened in the same moment holds it.
bool Ym_FightManager::ConditionCounts() const { return !Ends() && m_Holds->empty() && !m_DataManager->IngnoreCondition(); }
bool Ym_FightManager::StartCondition(Enum_CF2_1_lc cause) {
    if (!ConditionCounts() || !Forbids(m_DataManager->LevelCfg->lc_enum_Real, cause)) return false;
    Offer = Hold(Why::Offer);
    return true;
}

void Ym_FightManager::OnTriggerCondition_生气(Ym_Customer& customer) {
    if (StartCondition(Enum_CF2_1_lc::生气)) OfferContinue(Enum_CF2_1_lc::生气, &customer, {}).Forget();
}

void Ym_FightManager::OnTriggerCondition_烤糊(Ym_Food& food) {
    ++m_DataManager->Figures.FoodOverCookedCount;
    auto* lessons = Service<LevelLessons>::Get();
    if (lessons && ConditionCounts() && lessons->CheckBurnt(food)) return; // it holds the level
    if (StartCondition(Enum_CF2_1_lc::烤糊)) OfferContinue(Enum_CF2_1_lc::烤糊, {}, &food).Forget();
}

void Ym_FightManager::OnTriggerCondition_垃圾(Ym_Food& food) {
    ++m_DataManager->Figures.FoodTrashedCount;
    if (!StartCondition(Enum_CF2_1_lc::垃圾)) return;
    food.GuideDestory = true; // stays where it was while it is pointed at
    OfferContinue(Enum_CF2_1_lc::垃圾, {}, &food).Forget();
}

// Once a lesson has pointed at whoever or whatever it was.
Task<> Ym_FightManager::OfferContinue(Enum_CF2_1_lc cause, Ref<Ym_Customer> customer, Ref<Ym_Food> food) {
    const int run = m_Run;
    if (auto* lessons = Service<LevelLessons>::Get())
        co_await Safely(customer ? lessons->PointAtCustomer(*customer) : lessons->PointAtFood(cause, *food));
    if (run != m_Run || !m_DataManager) co_return;
    if (food) food->GuideDestory = false;

    std::optional<LevelContinue> paid;
    if (auto* flow = Service<LevelFlow>::Get()) paid = co_await Safely(flow->OfferContinue(cause));
    if (run != m_Run || !m_DataManager) co_return;
    if (!paid) {
        LoseConditionType = cause;
        co_return OnTriggerLose();
    }
    YmKitchenSoundsManager::Play(Sound::SecondChance);
    m_FightMono->m_UseItemAni->OnShowItemTip(int(Enum_CD0_GConfig_data::重试机会));
    OnContinue({});
    ReportContinue(int(Enum_CD0_GConfig_data::重试机会), *paid, false);
}

// ---------------------------------------------------------------- taps

bool Ym_FightManager::ServeFood(Ym_Food& food) {
    Ym_Customer* customer = m_DataManager->CustomerForServeFood(food.Id);
    if (!customer && food.Cfg && food.Cfg->ServeFoodId > 0) customer = m_DataManager->CustomerForServeFood(food.Cfg->ServeFoodId);
    if (!customer) return false;
    customer->ServeFood(food);
    YmKitchenSoundsManager::Play(Sound::Serve);
    return true;
}

bool Ym_FightManager::OnTriggerFoodServe(Ym_Food& food) {
    food.OnTouchAction();
    return food.CanServe() && ServeFood(food);
}

bool Ym_FightManager::OnTriggerFoodCooking(Ym_DeviceTool* tool, Ym_Food& food) {
    food.OnTouchAction();
    if (OnTriggerFoodServe(food)) return true;
    if (food.Leaves() || !m_DataManager->OnGenerateFood(tool, food)) return false;
    YmKitchenSoundsManager::Play(Sound::TapFood);
    return true;
}

bool Ym_FightManager::OnTriggerFoodDiscard(Ym_Food& food) {
    if (!ThrowAway(food)) return false;
    OnTriggerCondition_垃圾(food);
    return true;
}

bool Ym_FightManager::ThrowAway(Ym_Food& food) {
    if (!food.CanDiscard() || !food.TriggerDiscard()) return false;
    if (Ym_DeviceTool* slot = food.m_DeviceTool; slot && slot->m_ToolObject && m_FightMono)
        m_FightMono->PlayEffectOnce("FoodTrashEffect", *slot->m_ToolObject->GetNode(), 0.6f);
    YmKitchenSoundsManager::Play(Sound::ThrowAway);
    return true;
}

void Ym_FightManager::OnTriggerCombo(Ym_FightOrder& order) {
    m_ComboCount = m_ComboCount % ComboMax + 1;
    m_ComboSeconds = ComboWindow + m_DataManager->ComboSecondsAdd + 0.1f;
    if (m_ComboCount < 3) return;
    const int coins[] = {m_DataManager->Combo3Coin, m_DataManager->Combo4Coin, m_DataManager->Combo5Coin};
    int* counts[] = {&m_DataManager->Figures.ComboCount3, &m_DataManager->Figures.ComboCount4, &m_DataManager->Figures.ComboCount5};
    ++*counts[m_ComboCount - 3];
    m_DataManager->OnTriggerComboCoin(coins[m_ComboCount - 3]);
    YmKitchenSoundsManager::Play(int(Sound::Combo3) + m_ComboCount - 3);
    m_FightMono->ShowComboEffect(order, m_ComboCount);
    using Strength = YmBaseSDKManager::VibratorLevel;
    YmBaseSDKManager::Instance().triggerVibrator(m_ComboCount == ComboMax ? Strength::Heavy : Strength::Medium);
    CountTask(116, 1);
    if (m_ComboCount == ComboMax) CountTask(117, 1);
}
