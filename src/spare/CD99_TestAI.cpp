#include "spare/CD99_TestAI.h"

#include "engine/core/Service.h"
#include "foundation/core/YmDebug.h"

namespace {

using Kind = Enum_CD99_TestAI_ct;
constexpr int FirstRule = 100, LastRule = 999, MaxSpeed = 10, MaxStar = 3;

template <class Value>
const Value* Find(const std::map<int, Value>& byFood, int food) {
    auto found = byFood.find(food);
    return found == byFood.end() ? nullptr : &found->second;
}

void Link(std::map<int, int>& links, int food, int to) {
    if (food > 0 && to > 0) links.emplace(food, to);
}

void WarnOfRepeat(const CD99_TestAI& row) { YmDebug::LogWarning("CD99_TestAI 重复数据！ID:{}", row.id); }

} // namespace

void CD99_TestAI::Describe(Fields& f) {
    f("id", &id);
    f("e", &e);
    f("o", &o);
    f("dbg", &dbg);
    f("ct", &ct_enum);
    f("oa", &oa);
    f("p1", &p1);
    f("p2", &p2);
    f("p3", &p3);
    f("p4", &p4);
    f("p5", &p5);
    f("p6", &p6);
    f("p7", &p7);
    f("p8", &p8);
    f("p9", &p9);
    f("p10", &p10);
}

CD99_TestAI::Helper& CD99_TestAI::Helper::DataInstance() { return Instances::Of<Helper>(); }

void CD99_TestAI::Helper::CacheData() {
    m_AIList.clear();
    m_CfgVisual.clear();
    if (auto form = std::ranges::find(data, Kind::启用可视化配置, &CD99_TestAI::ct_enum); form != data.end()) EnableVisual = form->p1 == 1;
    for (const CD99_TestAI& row : data) {
        if (TakeSetting(row)) continue;
        if (EnableVisual) TakeRule(row);
        else TakeOlderRule(row);
    }
    m_TestCount = std::max(m_TestCount, 1);
    m_TestSpeed = std::clamp(m_TestSpeed, 1, MaxSpeed);
    m_Star = std::clamp(m_Star, 0, MaxStar);
}

// Both forms have the same settings, three of them under other numbers.
bool CD99_TestAI::Helper::TakeSetting(const CD99_TestAI& row) {
    auto is = [&](Kind rule, Kind older) { return row.ct_enum == (EnableVisual ? rule : older); };
    if (row.ct_enum == Kind::测试次数) m_TestCount = row.p1;
    else if (row.ct_enum == Kind::测试加速) m_TestSpeed = row.p1;
    else if (row.ct_enum == Kind::显示自动测试提示) m_ShowTestDebug = row.p1 == 1;
    else if (is(Kind::E101_测试世界P1_餐厅P2, Kind::当前测试世界ID1餐厅ID2)) std::tie(m_WorldId, m_KitchenId) = std::tie(row.p1, row.p2);
    else if (is(Kind::E102_测试关卡P1_到P2_星级P3, Kind::当前测试关卡ID1_ID2_星级3))
        std::tie(m_StartLv, m_EndLv, m_Star) = std::tie(row.p1, row.p2, row.p3);
    else if (is(Kind::E111_模拟人类反应速度_P1毫秒, Kind::模拟人类反应速度)) {
        m_HumanTouchSpeed = row.p1;
        m_HumanTouch = row.p1 / 1000.f;
    } else return false;
    return true;
}

void CD99_TestAI::Helper::TakeRule(const CD99_TestAI& row) {
    switch (row.ct_enum) {
    case Kind::E161_设备P1_自动产生合成食物P2: return Link(m_DeviceProductFood, row.p2, row.p1);
    case Kind::E162_食物P1_自动合成为食物P2: return Link(m_FoodCraftFood, row.p1, row.p2);
    case Kind::E165_设备P1_自动产生食物P2: return Link(m_DeviceProductFoodAnytime, row.p2, row.p1);
    case Kind::E166_食物P1_自动产生为食物P2: return Link(m_FoodProductFood, row.p1, row.p2);
    case Kind::E171_合成食物P1_需要拥有食物P2_P3_P4_P5_P6_P7_P8_P9:
        if (row.p1 > 0 && !m_FoodCraftCondition.emplace(row.p1, row).second) WarnOfRepeat(row);
        return;
    case Kind::E181_菜单食物P1_关联正在处理的食物P2_P3_P4_P5_P6_P7_P8_P9_P10:
        if (row.p1 > 0) AddAIFoodLinkOrder(row.p1, row);
        return;
    default:
        if (int(row.ct_enum) < FirstRule || int(row.ct_enum) > LastRule) return;
        if (m_CfgVisual.emplace(row.id, &row).second) m_AIList.push_back(&row);
        else WarnOfRepeat(row);
    }
}

void CD99_TestAI::Helper::TakeOlderRule(const CD99_TestAI& row) {
    switch (row.ct_enum) {
    case Kind::C11_食物P1_过渡为食物P2: return Link(m_FoodProductFood, row.p1, row.p2);
    case Kind::C12_设备P1_可以直接点击产生食物P2: return Link(m_DeviceProductFoodAnytime, row.p2, row.p1);
    case Kind::C21_自动食物P1_合成如果有食物P2_必须存在食物P3_只能操作设备P4_否则退出P7:
        if (row.p1 > 0 && row.p2 > 0) m_FoodAutoCraft[row.p1].push_back({row.p2, row.p3, row.p4, row.p7 == 1});
        return;
    default: m_AIList.push_back(&row);
    }
}

void CD99_TestAI::Helper::AddAIFoodLinkOrder(int food, const CD99_TestAI& row) {
    std::vector<int>& linked = m_FoodLinkOrder[food];
    for (int other : {row.p2, row.p3, row.p4, row.p5, row.p6, row.p7, row.p8, row.p9, row.p10})
        if (other > 0 && !std::ranges::count(linked, other)) linked.push_back(other);
}

const CD99_TestAI* CD99_TestAI::Helper::GetFoodCraftCondition(int food) const { return Find(m_FoodCraftCondition, food); }
const std::vector<int>* CD99_TestAI::Helper::GetFoodLinkOrder(int food) const { return Find(m_FoodLinkOrder, food); }
const std::vector<CD99AICraftOrder>* CD99_TestAI::Helper::GetAutoFoodCraft(int food) const { return Find(m_FoodAutoCraft, food); }

int CD99_TestAI::Helper::Linked(const Links& links, int food) {
    const int* to = Find(links, food);
    return to ? *to : 0;
}
