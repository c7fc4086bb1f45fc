#include "level/rules/Ym_FightDataManager.h"

#include "config/levels/CF0_7.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/rules/Ym_Customer.h"

// Setting a level up from its kitchen's tables.

Ym_FightDataManager::~Ym_FightDataManager() {
    if (Service<RunningLevel>::Get() == this) Service<RunningLevel>::Set(nullptr);
    for (auto& customer : CustomerListInFight) customer->OnDestory();
    for (auto& device : m_DeviceList) device->Destroy();
}

void Ym_FightDataManager::SetFightMono(Ym_FightMono* scene) { m_FightMono = scene; }
LevelStage* Ym_FightDataManager::Stage() const { return m_FightMono.Get(); }
Ym_FightMono* Ym_FightDataManager::Scene() const { return m_FightMono.Get(); }
Ym_FightLvMono* Ym_FightDataManager::Kitchen() const { return m_FightMono ? m_FightMono->m_FightLvMono.Get() : nullptr; }

bool Ym_FightDataManager::Fail(std::string_view text, std::string_view where) const {
    Log::Error("[{}-{}-{}],{} ({})", Id.kitchen, Id.level, Id.star, text, where);
    return false;
}

bool Ym_FightDataManager::Init(const CF2_1* lvConfig, const Ym_FightLevelParams& levelParams) {
    if (!m_Config.Loaded()) return Fail("FightConfig is null！", "CF1 to CF6");
    if (!InitPrices() || !InitLevel(lvConfig) || !InitDifficulty() || !InitDevices()) return false;
    m_Config.CountFoodMergeConfig();
    ActDataList = levelParams.m_ActDataList;
    if (levelParams.DynamicDifficultyConfig) ApplyDifficulty(*levelParams.DynamicDifficultyConfig);
    Cook2TimeSeconds = std::max(1, Cook2TimeSeconds);
    Figures.FType = LevelCfg->m_enum;
    Figures.TType = LevelCfg->t_enum;
    Service<RunningLevel>::Set(this);
    return true;
}

bool Ym_FightDataManager::InitPrices() {
    if (const CF0_7* row = CF0_7::Helper::DataInstance().GetComboConfig(Id.world, Id.kitchen)) {
        auto take = [](int& value, int given) { value = given > 0 ? given : value; };
        take(Combo3Coin, row->Combo3()), take(Combo4Coin, row->Combo4()), take(Combo5Coin, row->Combo5());
        take(CookPriceFood, row->FoodPrice()), take(CookPriceGood, row->GoodPrice());
    }
    const CF1::Helper& parameters = *m_Config.m_CF1_Cfg;
    if (auto* row = parameters.GetCfg(Enum_CF1_p::关卡目标为上一定菜品时候每份菜的价格); row && row->p1 > 0) CookPriceFood = row->p1;
    if (auto* row = parameters.GetCfg(Enum_CF1_p::关卡目标为获得点赞的时候每份菜的价格); row && row->p1 > 0) CookPriceGood = row->p1;
    if (auto* row = parameters.GetCfg(Enum_CF1_p::顾客上菜手速间隔时间)) CustomerOrderTriggerCD = float(row->p1) / 1000;
    else Log::Warning("[{}-{}-{}],顾客上菜手速间隔时间 - 配置数据未找到！使用默认值2", Id.kitchen, Id.level, Id.star);
    if (auto* row = parameters.GetCfg(Enum_CF1_p::顾客上菜触发手速效果耐心值)) CustomerOrderTriggerPatience = float(row->p1) / 1000;
    else Log::Warning("[{}-{}-{}],顾客上菜触发手速效果耐心值 - 配置数据未找到！使用默认值0", Id.kitchen, Id.level, Id.star);
    return true;
}

bool Ym_FightDataManager::InitLevel(const CF2_1* lvConfig) {
    LevelCfg = lvConfig ? lvConfig : m_Config.GetLevelConfigByLevelStar(Id.level, Id.star);
    if (!LevelCfg) {
        Log::Error("[{}-{}-{}-{}],关卡配置数据未找到！ (CF2_1: lv {}, s {})", Id.world, Id.kitchen, Id.level, Id.star, Id.level, Id.star);
        return false;
    }
    if (LevelCfg->m_enum == Enum_CF2_1_m::时间模式) m_CurrentModeValueFloat = float(LevelCfg->m1_Real) + 0.8f;
    else if (LevelCfg->m_enum == Enum_CF2_1_m::顾客模式) m_CurrentModeValueInt = m_RealModeValue = LevelCfg->m1_Real;
    else return Fail(fmt::format("配置模式数据错误！{}", int(LevelCfg->m_enum)), fmt::format("CF2_1 {}: m", LevelCfg->id));
    m_CurrentTargetValueMax = LevelCfg->t1_Real;
    LevelCfgDetailList = m_Config.m_CF2_2_LevelCfg->GetLvCfgList(LevelCfg->id);
    m_FoodGuide1List = m_Config.m_CF1_Cfg->GetGuide1ListbyLv(Id.level);
    m_FoodGuide2List = m_Config.m_CF1_Cfg->GetGuide2ListbyLv(Id.level);
    return true;
}

void Ym_FightDataManager::ApplyPatience(int seconds) {
    PatienceSeconds = std::max(1, seconds);
    PatienceGoodSeconds = PatienceSeconds * CfgMode1->p3 / 100;
    PatienceFoodSeconds = PatienceSeconds * CfgMode1->p4 / 100;
}

bool Ym_FightDataManager::InitDifficulty() {
    const CF1::Helper& parameters = *m_Config.m_CF1_Cfg;
    auto missing = [&](std::string_view text, std::string_view column, int grade) {
        return Fail(text, fmt::format("CF2_1 {}: {} {} isn't in CF1", LevelCfg->id, column, grade));
    };
    if (!(CfgMode1 = parameters.GetParam1(LevelCfg->h1))) return missing("关卡耐心难度配置数据未找到！", "h1", LevelCfg->h1);
    ApplyPatience(CfgMode1->p2);
    PatienceOverflow = CfgMode1->p5 == 1;
    if (auto* row = parameters.GetOvercookParam(LevelCfg->h1a)) Cook2TimeSeconds = row->p2;
    else missing(fmt::format("关卡烤糊难度星级{}配置数据未找到！", LevelCfg->h1a), "h1a", LevelCfg->h1a);

    if (!(CfgMode2 = parameters.GetParam2(LevelCfg->h2))) return missing("关卡顾客刷新难度配置数据未找到！", "h2", LevelCfg->h2);
    auto* first = parameters.GetFirstCustomer(LevelCfg->h11);
    FirstCustomerSeconds = float(first ? first->p2 : CfgMode2->p10);
    auto* speed = parameters.GetCustomerSpeedCfg(LevelCfg->h21);
    CustomerSpeedMin = speed ? speed->p2 : 5;
    CustomerSpeedMax = speed ? speed->p3 : 15;

    if (LevelCfg->h3 > 0) CfgMode3 = parameters.GetParam3(LevelCfg->h3);
    if (LevelCfg->h4 > 0) CfgMode4 = parameters.GetParam3(LevelCfg->h4);
    return CfgMode3 || CfgMode4 || missing("关卡顾客固定/随机池配置数据未找到！", "h4", LevelCfg->h4);
}

bool Ym_FightDataManager::InitDevices() {
    const CF1::Helper& parameters = *m_Config.m_CF1_Cfg;
    if (const auto& scripts = m_Config.m_VisualConfig)
        for (CF4& food : m_Config.m_CF4_Food->data) food.ServeFoodId = scripts->GetVisualFoodServe(food.id);
    for (const CF1* row : parameters.m_Cfg_Device) SetDeviceLvById(row->p1, row->p2);
    for (const CF2_1& row : m_Config.m_CF2_1_Level->data)
        if (row.lv < Id.level || (row.lv == Id.level && row.s <= Id.star))
            for (int device : row.UnlockDeviceList) SetDeviceLvById(device, 1);
    for (auto& device : m_DeviceList)
        if (!device->Cfg)
            return Fail(fmt::format("设备配置数据未找到！{}-{}", device->Id, device->Lv), fmt::format("CF3: id {}", device->Id));
    for (const CF1* row : parameters.m_Cfg_Food) SetFoodLvById(row->p1, row->p2);
    for (const CF4& food : m_Config.m_CF4_Food->data) SetFoodLvById(food.id, 1);
    return true;
}

void Ym_FightDataManager::ApplyDifficulty(const Ym_DynamicDifficultyData& data) {
    if (data.DiffType == 1 || data.DiffType == 2) {
        ApplyPatience(PatienceSeconds + data.Patience);
        PatienceFoodSeconds += data.PatienceAdd;
        Cook2TimeSeconds += data.CookTime;
        if (LevelCfg->m_enum == Enum_CF2_1_m::时间模式) m_CurrentModeValueFloat += float(data.ModeTime);
        if (LevelCfg->t_enum == Enum_CF2_1_t::获得一定金币) {
            ComboSecondsAdd = float(data.ComboTime);
            CookPriceExAdd += data.CoinAdd;
        }
    } else if (data.DiffType == 3) {
        ApplyPatience(PatienceSeconds - data.Patience);
        Cook2TimeSeconds -= data.CookTime;
    }
    if (PatienceSeconds < data.PatienceLimit) ApplyPatience(data.PatienceLimit);
    Cook2TimeSeconds = std::max(Cook2TimeSeconds, data.CookTimeLimit);
}

// ---------------------------------------------------------------- devices and foods of the level

Ym_Device* Ym_FightDataManager::GetDeviceById(int id) const {
    for (auto& device : m_DeviceList)
        if (device->Id == id) return device.Raw();
    return nullptr;
}
int Ym_FightDataManager::GetDeviceLvById(int id) const {
    Ym_Device* device = GetDeviceById(id);
    return device ? device->Lv : 0;
}
int Ym_FightDataManager::GetFoodLvById(int id) const {
    auto found = std::ranges::find(m_FoodList, id, &Ym_FoodCfg::Id);
    return found == m_FoodList.end() ? 0 : found->Lv;
}

void Ym_FightDataManager::SetDeviceLvById(int id, int lv) {
    Ym_Device* device = GetDeviceById(id);
    if (!device) {
        if (lv < 1) return;
        m_DeviceList.push_back(new Ym_Device(*this, id, lv));
        device = m_DeviceList.back().Raw();
    } else if (device->Lv >= lv) return;
    device->Lv = lv;
    device->Cfg = m_Config.m_CF3_Device->GetDeviceByIdLv(id, lv);
}
void Ym_FightDataManager::SetFoodLvById(int id, int lv) {
    auto found = std::ranges::find(m_FoodList, id, &Ym_FoodCfg::Id);
    if (found != m_FoodList.end()) found->Lv = std::max(found->Lv, lv);
    else if (lv > 0) m_FoodList.push_back({id, lv});
}

void Ym_FightDataManager::CountAct(YmEnum_ActCollectType type, int count, const Node* icon) {
    for (Ym_FightActData& data : ActDataList) {
        if (data.CountType != type) continue;
        data.RealCount = std::max(0, data.RealCount + count);
        if (Stage()) Stage()->ShowCount(type, data.RealCount, icon);
    }
}
int Ym_FightDataManager::GetActDataCount(Ym_FightActType type) const {
    auto found = std::ranges::find(ActDataList, type, &Ym_FightActData::ActType);
    return found == ActDataList.end() ? 0 : found->RealCount;
}

std::string Ym_FightDataManager::Describe() const {
    std::string text = fmt::format("{} customers to come, {:.1f} s left, {}/{} ({} with credits in flight)", m_CurrentModeValueInt,
                                   m_CurrentModeValueFloat, m_CurrentTargetValue, m_CurrentTargetValueMax, m_CurrentTargetValueDelay);
    for (auto& customer : CustomerListInFight)
        text += fmt::format("\n  customer at {}: {}, patience {:.1f}, wants {}", customer->OrderPositionID, TextOf(customer->Status),
                            customer->m_Patience, fmt::join(customer->WaitFoodList(), " "));
    for (auto& device : m_DeviceList)
        for (auto& tool : device->m_ToolList)
            if (tool->HaveFood()) text += fmt::format("\n  device {}: {} {}", device->Id, tool->GetFoodId(), TextOf(tool->Status));
    return text;
}
