#include "config/kitchen/CF9.h"

#include "config/kitchen/Ym_FightConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"

using Op = Enum_CF9_op;

void CF9::Describe(Fields& f) {
    f("id", &id), f("e", &e), f("s", &s), f("op", &op_enum), f("oa", &oa);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5);
    f("p6", &p6), f("p7", &p7), f("p8", &p8), f("p9", &p9), f("p10", &p10);
}

bool CF9::Lists(int food) const {
    auto foods = P2to9();
    return food > 0 && std::ranges::find(foods, food) != foods.end();
}

namespace {

// A declaration counts when its first `needed` columns are above 0. Some may stand only once for a food or device.
struct Declaration {
    Op op;
    int needed;
    bool warns = false; // of a repeated one
};
constexpr Declaration declarations[] = {
    {Op::E设备P1_开启可视化逻辑, 1},
    {Op::E设备P1_整体响应, 1},
    {Op::E设备P1_直接产生食物P2, 2},
    {Op::E设备P1_单向关联响应P2, 1},
    {Op::E设备P1_与P2点击动画同步, 1},
    {Op::E设备全部开启可视化逻辑, 0},
    {Op::E食物P1可堆叠数量关联食物P2等级, 2},
    {Op::E食物P1可堆叠数量关联设备P2等级, 2},
    {Op::E食物P1可堆叠数量关联食物P2_等级P3_最大数量P4, 4},
    {Op::E食物P1可堆叠数量关联设备P2_等级P3_最大数量P4, 4},
    {Op::E食物P1特殊渲染_等级_设备P2_设备等级, 1},
    {Op::E食物配菜P1特殊渲染_等级P2_食物P3_食物等级P4, 1},
    {Op::E设备P1_特殊渲染_食物P2_食物等级P3_设备等级P4, 2},
    {Op::E食物P1特殊渲染_等级_食物P2_食物等级, 1},
    {Op::E食物P1特殊渲染_继承食物P2, 1},
    {Op::E食物P1_可随意组合配菜P2_P3_P4_P5_P6_P7_P8_P9, 1},
    {Op::E食物P1不允许参与自动合成逻辑, 1},
    {Op::E食物P1可变为食物P2点击上菜, 2},
    {Op::E食物P1_价格按照已解锁配菜P2_P3_P4_P5_P6_P7_P8_P9_进行计算, 0, true},
    {Op::E食物P1_关联解锁设备P2_P3_P4_P5_P6, 0, true},
};

// The count that belongs to the highest level reached, over all linked foods or devices in the order of their first rows.
template <class LevelOf>
int StackSize(const std::vector<const CF9*>* links, LevelOf levelOf) {
    if (!links) return 0;
    for (auto link = links->begin(); link != links->end(); ++link) {
        int linked = (*link)->p2, level = levelOf(linked);
        if (std::any_of(links->begin(), link, [&](const CF9* before) { return before->p2 == linked; })) continue;
        const CF9* best = nullptr;
        for (const CF9* row : *links)
            if (row->p2 == linked && row->p3 <= level && (!best || row->p3 > best->p3)) best = row;
        if (best) return best->p4;
    }
    return 0;
}

} // namespace

void CF9::Helper::CacheData() {
    m_Cfg.clear(), m_Declared.clear(), m_VisualDeviceTouchLinkSource.clear(), m_VisualSubFoodSpecialMerge.clear();
    ListAuto.clear(), ListTouch.clear();
    m_VisualDeviceEnableAll = false;

    for (CF9& row : data) {
        auto declaration = std::ranges::find(declarations, row.op_enum, &Declaration::op);
        if (declaration == std::end(declarations)) {
            if (!m_Cfg.emplace(row.id, &row).second) {
                Log::Warning("CF9 重复数据！ID:{}", row.id);
                continue;
            }
            if (row.op_enum == Op::L自动开始_设备P1_等级P2) ListAuto.push_back(&row);
            if (row.op_enum == Op::L点击_设备P1_等级P2) ListTouch.push_back(&row);
            continue;
        }

        const int columns[] = {row.p1, row.p2, row.p3, row.p4};
        if (std::any_of(columns, columns + declaration->needed, [](int value) { return value <= 0; })) continue;
        auto& rows = m_Declared[Key(row.op_enum, row.p1)];
        if (!rows.empty() && declaration->warns) Log::Warning("CF9 重复数据！ID:{}", row.id);

        if (row.op_enum == Op::E设备全部开启可视化逻辑) m_VisualDeviceEnableAll = true;
        if (row.op_enum == Op::E设备P1_单向关联响应P2) m_VisualDeviceTouchLinkSource.emplace(row.p2, &row);
        if (row.op_enum == Op::E食物P1_可随意组合配菜P2_P3_P4_P5_P6_P7_P8_P9) {
            auto sides = row.P2to9();
            if (std::ranges::none_of(sides, [](int side) { return side > 0; })) continue;
            for (int side : sides)
                if (side > 0) m_VisualSubFoodSpecialMerge[side].push_back(&row);
        }
        rows.push_back(&row);
    }
}

const std::vector<const CF9*>* CF9::Helper::All(Op op, int p1) const {
    auto found = m_Declared.find(Key(op, p1));
    return found == m_Declared.end() || found->second.empty() ? nullptr : &found->second;
}

const CF9* CF9::Helper::First(Op op, int p1) const {
    auto rows = All(op, p1);
    return rows ? rows->front() : nullptr;
}

int CF9::Helper::P2(Op op, int p1) const {
    const CF9* row = First(op, p1);
    return row ? row->p2 : 0;
}

int CF9::Helper::GetVisualDeviceTouchLinkSource(int device) const {
    const CF9* row = FindRow(m_VisualDeviceTouchLinkSource, device);
    return row ? row->p1 : 0;
}

int CF9::Helper::GetVisualFoodStackSize(int food, const RunningLevel& level) const {
    auto foodLevel = [&](int id) { return level.GetFoodLvById(id); };
    auto deviceLevel = [&](int id) { return level.GetDeviceLvById(id); };
    if (int link = P2(Op::E食物P1可堆叠数量关联食物P2等级, food))
        if (int size = foodLevel(link); size > 0) return size;
    if (int link = P2(Op::E食物P1可堆叠数量关联设备P2等级, food))
        if (int size = deviceLevel(link); size > 0) return size;
    if (int size = StackSize(All(Op::E食物P1可堆叠数量关联食物P2_等级P3_最大数量P4, food), foodLevel)) return size;
    return StackSize(All(Op::E食物P1可堆叠数量关联设备P2_等级P3_最大数量P4, food), deviceLevel);
}

bool CF9::Helper::IsVisualFoodStackEnable(int food) const {
    return Has(Op::E食物P1可堆叠数量关联食物P2等级, food) || Has(Op::E食物P1可堆叠数量关联设备P2等级, food) ||
           Has(Op::E食物P1可堆叠数量关联食物P2_等级P3_最大数量P4, food) || Has(Op::E食物P1可堆叠数量关联设备P2_等级P3_最大数量P4, food);
}

std::vector<int> CF9::Helper::GetVisualFoodExtendList(int food) {
    RunningLevel* level = Service<RunningLevel>::Get();
    Ym_FightConfig* config = level ? level->Config() : nullptr;
    std::vector<int> parts;
    if (const CF4* row = config && config->m_CF4_Food ? config->GetFoodCfgById(food) : nullptr)
        std::ranges::copy_if(row->MergeFoodList, std::back_inserter(parts), [](int part) { return part > 0; });
    return parts.empty() ? std::vector{food} : parts;
}

const std::vector<const CF9*>* CF9::Helper::GetVisualSubFoodSpecialMerge(int side) const {
    auto found = m_VisualSubFoodSpecialMerge.find(side);
    return found == m_VisualSubFoodSpecialMerge.end() ? nullptr : &found->second;
}

std::optional<int> CF9::Helper::GetVisualSubFoodSpecialPrice(const RunningLevel& level, int food, std::set<int>& counted) const {
    const CF9* row = First(Op::E食物P1_价格按照已解锁配菜P2_P3_P4_P5_P6_P7_P8_P9_进行计算, food);
    if (!row) return std::nullopt;
    std::optional<int> price;
    for (int side : row->P2to9())
        if (side > 0) price = price.value_or(0) + GetFoodPrice(level, side, counted);
    return price;
}

int CF9::Helper::GetFoodPrice(const RunningLevel& level, int food, std::set<int>& counted) {
    if (!counted.insert(food).second) return 0;
    const int lv = level.GetFoodLvById(food);
    const CF4* row = level.Config() ? level.Config()->GetFoodCfgById(food) : nullptr;
    return row && lv >= 1 && lv <= 3 ? row->Price(lv) : 0; // a side that isn't unlocked counts nothing
}
