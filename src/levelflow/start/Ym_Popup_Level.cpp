#include "levelflow/start/Ym_Popup_Level.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/lives/ThewDialog.h"
#include "level/control/Ym_DynamicDifficulty.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/PopupLevelFlow.h"
#include "levelflow/start/LevelOnMap.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"

namespace {
const TextId Title{9301001}, PinkTitle{9301029};
constexpr float StarsY = 172, HardStarsY = 158;

struct Opening {
    std::weak_ptr<void> busy; // held by the call that opens one
};

Task<> Start(LevelStart start) {
    const LevelId& id = start.id;
    Log::Info("开始关卡：{}-{}-{}[{}] ({})", id.world, id.kitchen, id.level, id.star, start.mapLevel->level);
    co_await Ym_FightManager::Instance().StartFight(std::move(start));
}
} // namespace

Task<Ref<Ym_Popup_Level>> Ym_Popup_Level::Show(const MapLevel& cfg, Ym_FightLevelParams levelParams) {
    if (cfg.IsAfterLatestLevel() || !Instances::Of<Opening>().busy.expired()) co_return nullptr;
    auto busy = std::make_shared<int>();
    Instances::Of<Opening>().busy = busy;
    PopupLevelFlow::Instance();
    LevelStart start = LevelOnMap(cfg, std::move(levelParams));
    const LevelId& id = start.id;
    Log::Info("[{}]{}-{}-{}({}) - {}", TextOf(start.params.type), id.world, id.kitchen, id.level, id.star, cfg.level);

    Subscription loading = WhileLoading();
    Ym_FightConfig* tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(id.world, id.kitchen, start.params.type);
    loading.End();
    start.lvConfig = tables && tables->Loaded() ? tables->GetLevelConfigByLevelStar(id.level, id.star) : nullptr;
    if (!start.lvConfig) {
        Log::Error("关卡配置错误：wid={}, kitchenId={}, level={}, star={}", id.world, id.kitchen, id.level, id.star);
        co_return nullptr;
    }

    auto fill = [&](Ym_Popup_Level& popup) { popup.m_Start = start; };
    co_return co_await ShowOrRefill<Ym_Popup_Level>(fill);
}

void Ym_Popup_Level::OnStart() {
    LevelEntryPopup::OnStart();
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    m_levelProp->Init(*m_LevelPopTip);
    m_ItemProp->SetCanBuyAutoSelect(true);
}

void Ym_Popup_Level::OnShow() {
    LevelEntryPopup::OnShow();
    OnUpdateUI();
    Ym_DynamicDifficulty::Instance().Init();
    if (auto* activities = Service<LevelActivities>::Get()) activities->ShowLeftIcons(*m_ActLeftContainer, *this, m_Start);
}

void Ym_Popup_Level::OnUpdateUI() {
    const CF2_1& row = *m_Start.lvConfig;
    const bool pink = m_Start.params.type == LevelType::Pink, hard = !pink && row.IsHard();
    m_text_level->OnSetLanCfgId(pink ? PinkTitle : Title);
    m_text_level->OnSetText(m_Start.mapLevel->level, row.s);
    m_extra_icon->SetActive(pink);
    m_diff->SetActive(hard);
    m_LevelStar->GetNode()->SetActive(!pink);
    m_LevelStar->GetNode()->SetPosition(glm::vec2(0, hard ? HardStarsY : StarsY));
    m_LevelStar->OnUpdateUI(row.s, *m_Start.mapLevel);
    m_levelProp->OnUpdateUI(row, m_Coin.Get(), *m_PopSprites);
    ShowUpgradeButton(row.up_enum == Enum_CF2_1_up::提示 && LacksUpgrades(row));
}

void Ym_Popup_Level::OnShowed() {
    LevelEntryPopup::OnShowed();
    auto* lessons = Service<LevelLessons>::Get();
    if (lessons && m_Start.params.type == LevelType::MainLine && m_Start.id.world == 1) lessons->CheckLevelPopup(*this);
}

LevelStart Ym_Popup_Level::Chosen() const {
    LevelStart start = m_Start;
    start.items = m_ItemProp->GetUsingItemList();
    return start;
}

void Ym_Popup_Level::OnBtn_Play() {
    if (m_Starting || Closing()) return;
    if (GUserData::Instance().HaveEnoughIthewToPlay()) OnStartFight().Forget();
    else ThewDialog::Show([start = Chosen()] { Start(start).Forget(); });
}

// The start closes it, under the cover.
Task<> Ym_Popup_Level::OnStartFight() {
    if (std::exchange(m_Starting, true)) co_return;
    co_await Start(Chosen());
    m_Starting = false;
}
