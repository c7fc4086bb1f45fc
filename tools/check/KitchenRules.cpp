// What every kitchen must keep, so that its levels can be played, won and explained.
#include "check/Kitchen.h"
#include "config/map/MapLevelConfig.h"
#include "foundation/core/Lists.h"

using Param = Enum_CF1_p;
using Mode = Enum_CF2_1_m;
using Target = Enum_CF2_1_t;
using Loss = Enum_CF2_1_lc;
using Preset = Enum_CF2_2_p;

namespace {

template <class T>
bool In(const std::set<T>& set, const T& value) {
    return set.contains(value);
}

std::vector<int> Wishes(const CF2_2& customer) {
    std::vector<int> dishes;
    for (int dish : {customer.p3, customer.p4, customer.p5})
        if (dish) dishes.push_back(dish);
    return dishes;
}

bool LosesBy(Loss loss, Loss event) { // 1 angry, 2 burnt, 3 thrown away; 4 to 7 join them
    constexpr std::array<std::array<bool, 3>, 8> events = {
        {{}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {1, 0, 1}, {0, 1, 1}, {1, 1, 1}}};
    return int(loss) < 8 && events[int(loss)][int(event) - 1];
}

// ---------------------------------------------------------------- parameters and pools

void ParamsOnce(Kitchen& k, Check&) {
    for (Param kind : {Param::关卡目标为上一定菜品时候每份菜的价格, Param::关卡目标为获得点赞的时候每份菜的价格,
                       Param::顾客上菜手速间隔时间, Param::顾客上菜触发手速效果耐心值})
        if (auto rows = k.Params(kind); rows.size() > 1) k.Say("CF1", rows[1]->id, "p", fmt::format("a second row of kind {}", int(kind)));
    for (Param kind : {Param::顾客刷新难度星级, Param::首个顾客刷新时间配置, Param::顾客速度配置, Param::耐心值难度星级,
                       Param::烤糊难度星级, Param::初始设备等级, Param::初始食物等级}) {
        std::set<int> seen;
        for (const CF1* row : k.Params(kind))
            if (!seen.insert(row->p1).second)
                k.Say("CF1", row->id, "p1", fmt::format("a second row of kind {} for {}", int(kind), row->p1));
    }
}

void LevelsWithoutGaps(Kitchen& k, Check& check) {
    const int stars = k.OnMap() ? 3 : 1;
    int count = k.OnMap() || k.levels.empty() ? 0 : k.levels.rbegin()->first.first;
    for (const MapLevelConfig& row :
         check.Rows<MapLevelConfig>(fmt::format("Assets/Kitchen/GameMap/world_{}/CD/MapLevelConfig.json", k.world)))
        if (k.OnMap() && row.kitchen == k.number) count = std::max(count, row.kitchen_level);
    std::set<std::pair<int, int>> seen;
    for (const CF2_1& row : k.config.m_CF2_1_Level->data) {
        if (!seen.emplace(row.lv, row.s).second) k.Say("CF2_1", row.id, "lv", fmt::format("level {} has star {} twice", row.lv, row.s));
        if (row.lv < 1 || row.lv > count || row.s < 1 || row.s > stars)
            k.Say("CF2_1", row.id, "lv", fmt::format("the map has no level {} with star {}", row.lv, row.s));
    }
    for (int lv = 1; lv <= count; ++lv)
        for (int star = 1; star <= stars; ++star)
            if (!In(seen, std::pair(lv, star))) k.Say("CF2_1", "", "lv", fmt::format("level {} lacks star {}", lv, star));
}

void GradesExist(Kitchen& k, Check&) {
    struct Column {
        std::string_view name;
        int CF2_1::* value;
        Param kind;
    };
    constexpr Column columns[] = {{"h1", &CF2_1::h1, Param::耐心值难度星级},   {"h1a", &CF2_1::h1a, Param::烤糊难度星级},
                                  {"h2", &CF2_1::h2, Param::顾客刷新难度星级}, {"h11", &CF2_1::h11, Param::首个顾客刷新时间配置},
                                  {"h21", &CF2_1::h21, Param::顾客速度配置},   {"h3", &CF2_1::h3, Param::顾客随机池配置},
                                  {"h4", &CF2_1::h4, Param::顾客随机池配置}};
    for (const CF2_1& row : k.config.m_CF2_1_Level->data)
        for (const Column& column : columns)
            if (int value = row.*column.value; value ? k.Params(column.kind, value).empty() : column.name != "h3")
                k.Say("CF2_1", row.id, column.name, fmt::format("CF1 has no row of kind {} for {}", int(column.kind), value));
}

void PoolsYieldDishes(Kitchen& k, Check&) {
    for (const CF2_1& row : k.config.m_CF2_1_Level->data) {
        const std::set<int> menu = k.Menu(row.lv);
        for (int pool : {row.h3, row.h4})
            for (const CF1* order : pool ? k.Params(Param::顾客随机池配置, pool) : std::vector<const CF1*>()) {
                bool any = false;
                for (int dish : {order->p4, order->p5, order->p6}) {
                    any |= dish != 0;
                    if (dish && !In(menu, dish))
                        k.Say("CF1", order->id, "p4", fmt::format("level {} doesn't have the dish {}", row.lv, k.Name(dish)));
                }
                if (order->p8) any |= std::ranges::any_of(k.Dishes(order->p8), [&](int dish) { return In(menu, dish); });
                if (!any) k.Say("CF1", order->id, "p8", fmt::format("in level {} this customer has nothing to order", row.lv));
            }
    }
    for (Param kind : {Param::随机菜品池配置, Param::顾客随机池配置}) {
        std::set<int> seen;
        int last = 0;
        for (const CF1* row : k.Params(kind)) {
            if (row->p1 != last && !seen.insert(row->p1).second)
                k.Say("CF1", row->id, "p1", fmt::format("the rows of pool {} don't stand together", row->p1));
            last = row->p1;
        }
    }
}

void DishPoolsEnd(Kitchen& k, Check&) {
    std::function<bool(int, std::set<int>)> returns = [&](int pool, std::set<int> path) {
        if (!path.insert(pool).second) return true;
        return std::ranges::any_of(k.Params(Param::随机菜品池配置, pool),
                                   [&](const CF1* row) { return !k.foods.contains(row->p2) && returns(row->p2, path); });
    };
    for (const CF1* row : k.Params(Param::随机菜品池配置)) {
        if (row->p3 < 1) k.Say("CF1", row->id, "p3", "the dish would never be drawn");
        if (k.foods.contains(row->p2) ? !k.IsDish(row->p2) : k.Params(Param::随机菜品池配置, row->p2).empty())
            k.Say("CF1", row->id, "p2", fmt::format("{} is neither a dish nor a pool", row->p2));
        else if (returns(row->p1, {})) k.Say("CF1", row->id, "p2", fmt::format("pool {} leads back to itself", row->p1));
    }
}

// ---------------------------------------------------------------- levels

void GoalsAreFair(Kitchen& k, Check&) {
    for (const CF2_1& row : k.config.m_CF2_1_Level->data) {
        if (int(row.lc_enum) > 7) k.Say("CF2_1", row.id, "lc", "only activities draw what loses a level");
        const int most = row.t_enum == Target::获得一定点赞 ? row.m1 : row.t_enum == Target::上一定的菜品 ? 3 * row.m1 : row.t1;
        if (row.m_enum == Mode::顾客模式 && row.t1 > most)
            k.Say("CF2_1", row.id, "t1", fmt::format("{} customers can't give {}", row.m1, row.t1));
        if (row.t1 < 1) k.Say("CF2_1", row.id, "t1", "there is nothing to reach");
        auto below = k.levels.find({row.lv, row.s - 1});
        if (below != k.levels.end() && below->second->t_enum == row.t_enum && row.t1 <= below->second->t1)
            k.Say("CF2_1", row.id, "t1", fmt::format("star {} asks for no more than star {}", row.s, row.s - 1));
    }
}

void DishesCanBeMade(Kitchen& k, Check&) {
    std::set<int> said;
    for (auto& [key, level] : k.levels)
        for (int star = 1; star <= 3; ++star) {
            const std::set<int> made = k.Makes(level->lv, star);
            for (int dish : k.Menu(level->lv))
                if (!In(made, dish) && said.insert(dish).second)
                    k.Say("CF4", dish, "",
                          fmt::format("customers order it from level {} on, but it can't be made there with devices of star {}", level->lv,
                                      star));
        }
}

void PresetsFit(Kitchen& k, Check&) {
    std::map<int, const CF2_1*> levels;
    for (const CF2_1& row : k.config.m_CF2_1_Level->data) levels.emplace(row.id, &row);
    for (const CF2_2& row : k.config.m_CF2_2_LevelCfg->data) {
        auto found = levels.find(row.id);
        if (found == levels.end()) {
            k.Say("CF2_2", row.id, "id", "there is no such level row");
            continue;
        }
        const CF2_1& level = *found->second;
        if (level.s != 1) k.Say("CF2_2", row.id, "id", "only star 1 opens with something prepared");
        if (row.p_enum == Preset::店铺内顾客点菜) {
            if (row.p1 < 1 || row.p1 > 4) k.Say("CF2_2", row.id, "p1", fmt::format("there is no place {}", row.p1));
            for (int dish : Wishes(row))
                if (!k.Menu(level.lv).contains(dish))
                    k.Say("CF2_2", row.id, "p3", fmt::format("level {} doesn't have the dish {}", level.lv, k.Name(dish)));
        }
        if (row.p_enum == Preset::默认烹饪设备内的食物) {
            if (k.Opens(row.p1) > level.lv)
                k.Say("CF2_2", row.id, "p1", fmt::format("level {} doesn't have the device {}", level.lv, k.Name(row.p1)));
            if (!k.foods.contains(row.p2)) k.Say("CF2_2", row.id, "p2", fmt::format("there is no food {}", row.p2));
            auto slots = std::ranges::count_if(k.slots, [&](auto& slot) { return slot.device == row.p1 && slot.level == 1; });
            if (!k.slots.empty() && int(k.Presets(row.id, row.p_enum, row.p1).size()) > slots)
                k.Say("CF2_2", row.id, "p1", fmt::format("{} has no room for all that", k.Name(row.p1)));
        }
    }
}

// ---------------------------------------------------------------- devices, foods, recipes

void DevicesWork(Kitchen& k, Check&) {
    std::map<int, int> unlocked;
    for (const CF1* row : k.config.m_CF1_Cfg->m_Cfg_Device) ++unlocked[row->p1];
    for (const CF2_1& row : k.config.m_CF2_1_Level->data)
        for (int device : row.UnlockDeviceList) ++unlocked[device];
    for (auto [device, times] : unlocked) {
        if (!k.devices.contains(device)) k.Say("CF3", device, "", "it opens, but has no row");
        if (times > 1) k.Say("CF3", device, "", "it opens more than once");
    }
    for (const CF3& row : k.config.m_CF3_Device->data) {
        if (!unlocked.contains(row.id)) k.Say("CF3", row.id, "", "it never opens: neither u1 of a level nor kind 201 of CF1 names it");
        if (row.p11 && row.m_enum == Enum_CF3_m::手动 && !row.f.empty())
            k.Say("CF3", row.id, "p11", "a tap that throws food away would start another");
        if (row.m_enum == Enum_CF3_m::自动烹饪直到_设备ID1满 && k.Opens(row.m1) > k.Opens(row.id))
            k.Say("CF3", row.id, "m1", fmt::format("{} opens later", k.Name(row.m1)));
        for (int food : row.CreateFoodList) {
            bool used = std::ranges::any_of(k.config.m_CF5_Craft->data, [&](const CF5& recipe) { return recipe.f1 == food; }) ||
                        std::ranges::any_of(k.config.m_CF4_Food->data, [&](const CF4& dish) {
                            return std::ranges::find(dish.MergeFoodList, food) != dish.MergeFoodList.end();
                        });
            used |= std::ranges::count(k.steps, food, &ScriptStep::takes) > 0;
            if (!used) k.Say("CF3", row.id, "f", fmt::format("nothing is made from {}", k.Name(food)));
        }
    }
}

void SlotsStandInOrder(Kitchen& k, Check&) {
    for (auto& [device, row] : k.devices) {
        int next = 1;
        bool first = false;
        for (auto& slot : k.slots) {
            if (slot.device != device) continue;
            if (slot.order != next++) k.Say("CF3", device, "", "its slots don't stand in their order");
            first |= slot.level == 1;
        }
        if (!k.slots.empty() && !first) k.Say("CF3", device, "", "it has no slot at level 1");
    }
}

// A view is named by its id, a look by id and level; higher levels may do with the look of a lower one.
void EverythingHasLooks(Kitchen& k, Check& check) {
    const std::string* room = check.Text(k.folder + "GameLv.prefab");
    const std::set<std::string> devices = k.Views("Device"), foods = k.Views("Food"), icons = k.Views("FoodUI");
    auto test = [&](const std::set<std::string>& views, std::string_view table, int id, std::string_view ending, std::string_view what) {
        if (!(views.empty() && Kitchen::Waits(k.folder)) && !views.contains(fmt::format("{}{}", id, ending)))
            k.Say(table, id, "", fmt::format("{} has no {}", k.Name(id), what));
    };
    for (auto& [id, device] : k.devices) {
        test(devices, "CF3", id, "_1", "look");
        test(devices, "CF3", id, "_0", "locked look");
        if (room && room->find(fmt::format("name=\"{}\"", id)) == room->npos)
            k.Say("CF3", id, "", fmt::format("{} has no place in GameLv.prefab", k.Name(id)));
    }
    for (auto& [id, food] : k.foods) {
        test(foods, "CF4", id, "", "view");
        if (food->MergeFoodList.empty()) test(foods, "CF4", id, "_1", "look"); // a merged food shows its parts
        if (food->s) test(icons, "CF4", id, "", "icon for orders");
    }
}

void RecipesFit(Kitchen& k, Check&) {
    std::map<std::pair<int, int>, std::vector<int>> levels; // of the device, by food and device
    for (const CF5& row : k.config.m_CF5_Craft->data) levels[{row.f1, row.did}].push_back(row.dv);
    for (const CF5& row : k.config.m_CF5_Craft->data) {
        auto& mine = levels[{row.f1, row.did}];
        std::ranges::sort(mine);
        if (mine != std::vector{0} && mine != std::vector{1, 2, 3})
            k.Say("CF5", row.id, "dv", "it needs a row for any level, or one each for 1, 2 and 3");
        if (!row.did) k.Say("CF5", row.id, "did", "it names no device");
        if (k.IsDish(row.f1)) k.Say("CF5", row.id, "f1", fmt::format("{} is a dish, and dishes stay as they are", k.Name(row.f1)));
    }
}

// Food on the heat answers taps by its raw id: any other use of that id would pull it off half-cooked.
void FoodStaysOnTheHeat(Kitchen& k, Check&) {
    for (const CF5& row : k.config.m_CF5_Craft->data) {
        if (row.ts1 < 1) continue;
        if (k.config.GetFoodMergeCfgById(row.f1))
            k.Say("CF5", row.id, "f1", fmt::format("{} joins other foods before it is done", k.Name(row.f1)));
        for (const CF5& other : k.config.m_CF5_Craft->data)
            if (other.f1 == row.f1 && other.did != row.did)
                k.Say("CF5", row.id, "f1", fmt::format("a tap moves {} to {} before it is done", k.Name(row.f1), k.Name(other.did)));
    }
}

void FoodBurns(Kitchen& k, Check&) {
    for (const CF4& row : k.config.m_CF4_Food->data) {
        auto burnt = k.foods.find(row.d);
        if (row.d <= 0 || burnt == k.foods.end()) continue;
        if (!row.t || !burnt->second->t) k.Say("CF4", row.id, "t", "food that burns can be thrown away, before and after");
        if (burnt->second->s) k.Say("CF4", row.id, "d", "nobody orders burnt food");
    }
}

void MergedDishes(Kitchen& k, Check&) {
    std::set<std::vector<int>> merged;
    for (const CF4& row : k.config.m_CF4_Food->data) merged.insert(row.MergeFoodList);
    for (const CF4& row : k.config.m_CF4_Food->data) {
        if (row.r.empty()) continue;
        const auto& parts = row.MergeFoodList;
        if (parts.size() < 2 || parts.size() > 6) k.Say("CF4", row.id, "r", "a merged food has 2 to 6 parts");
        bool steps = parts.size() <= 2;
        for (size_t i = 0; i < parts.size(); ++i) {
            auto others = parts;
            others.erase(others.begin() + i);
            steps |= merged.contains(others);
            auto part = k.foods.find(parts[i]);
            if (part != k.foods.end() && (part->second->p1 <= 0 || !part->second->r.empty()))
                k.Say("CF4", row.id, "r", fmt::format("{} has no price of its own", k.Name(parts[i])));
        }
        if (!steps) k.Say("CF4", row.id, "r", "it can't be built one part at a time");
    }
}

void DishesHavePrices(Kitchen& k, Check&) {
    for (const CF4& row : k.config.m_CF4_Food->data) {
        if (row.s != 1) continue;
        if (row.r.empty() && !(0 < row.p1 && row.p1 < row.p2 && row.p2 < row.p3))
            k.Say("CF4", row.id, "p1", "its price must rise with its level");
        if (std::set<int> needs = k.Needs(row.id); needs != std::set(row.UnlockDeviceList.begin(), row.UnlockDeviceList.end()))
            k.Say("CF4", row.id, "u", fmt::format("it takes the devices {}", fmt::join(needs, ";")));
    }
}

// ---------------------------------------------------------------- upgrades

void UpgradesTellTheTruth(Kitchen& k, Check&) {
    std::set<int> raised;
    std::set<std::string> granted;
    for (const CF6& row : k.config.m_CF6_Upgrade->data) {
        if (row.UpgradeIdList.empty()) k.Say("CF6", row.id, "u1", "it raises nothing");
        if (!(0 < row.c1 && row.c1 < row.c2)) k.Say("CF6", row.id, "c2", "the second step must cost more than the first");
        for (int id : row.UpgradeIdList)
            if (!raised.insert(id).second) k.Say("CF6", row.id, "u1", fmt::format("{} is raised by two upgrades", k.Name(id)));
        for (int food : row.UpgradeFoodIdList)
            if (auto found = k.foods.find(food);
                found != k.foods.end() &&
                std::tie(row.p11, row.p12, row.p13) != std::tie(found->second->p1, found->second->p2, found->second->p3))
                k.Say("CF6", row.id, "p11", fmt::format("{} has other prices", k.Name(food)));
        for (int device : row.UpgradeDeviceIdList) {
            std::vector<int> seconds;
            for (const CF5& recipe : k.config.m_CF5_Craft->data)
                if (recipe.did == device && recipe.dv && seconds.size() < 3) seconds.push_back(recipe.ts1 / 1000);
            if (!seconds.empty() && seconds != std::vector{row.p31, row.p32, row.p33})
                k.Say("CF6", row.id, "p31", fmt::format("{} takes {} s", k.Name(device), fmt::join(seconds, ", ")));
        }

        std::array<int, 3> stack = {1, 1, 1}, slots = {};
        const std::string* parameters[] = {&row.dp1, &row.dp2, &row.dp3};
        for (int star = 0; star < 3; ++star) {
            std::istringstream list(*parameters[star]);
            for (std::string part; std::getline(list, part, ';');) {
                size_t colon = part.find(':');
                stack[star] = colon == part.npos ? 0 : ReadNumber(std::string_view(part).substr(colon + 1)).value_or(0);
                if (!stack[star])
                    k.Say("CF6", row.id, fmt::format("dp{}", star + 1), fmt::format("\"{}\" is no name with its number", part));
                if (star == 2 && !granted.insert(part.substr(0, colon)).second)
                    k.Say("CF6", row.id, "dp3", fmt::format("{} is granted twice", part.substr(0, colon)));
            }
            if (!row.UpgradeDeviceIdList.empty())
                slots[star] = stack[star] * int(std::ranges::count_if(k.slots, [&](auto& slot) {
                                  return slot.device == row.UpgradeDeviceIdList.back() && slot.level <= star + 1;
                              }));
        }
        if (row.p21 && !k.slots.empty() && slots != std::array{row.p21, row.p22, row.p23})
            k.Say("CF6", row.id, "p21", fmt::format("there is room for {}", fmt::join(slots, ", ")));
    }
}

void TipsAreOpen(Kitchen& k, Check&) {
    for (const CF2_1& row : k.config.m_CF2_1_Level->data) {
        if ((row.up_enum == Enum_CF2_1_up::提示) != !row.UpgradeOrderList.empty())
            k.Say("CF2_1", row.id, "up", "tips and their switch don't go together");
        for (auto& tip : row.UpgradeOrderList) {
            const CF6* upgrade = k.config.GetUpgradeConfigById(tip.Id);
            if (!upgrade || k.Opens(upgrade->d) > row.lv) k.Say("CF2_1", row.id, "up1", fmt::format("upgrade {} isn't open yet", tip.Id));
            if (tip.Star != 1 && tip.Star != 2) k.Say("CF2_1", row.id, "up1", fmt::format("nobody can buy a step from star {}", tip.Star));
        }
    }
}

// ---------------------------------------------------------------- tutorials

// What a numbered tutorial finds in its level.
struct Tutorial {
    int kitchen, level, star;
    std::vector<int> devices;
    std::map<int, std::vector<int>> foods;  // by the device that holds them
    std::map<int, std::vector<int>> wishes; // by the customer's place
    std::string_view goal;
    bool (*test)(const CF2_1& row);
};
const std::vector<Tutorial>& Tutorials() {
    constexpr auto any = [](const CF2_1&) { return true; };
    constexpr auto nothingForbidden = [](const CF2_1& row) { return row.lc_enum == Loss::无; };
    constexpr auto angerAllowed = [](const CF2_1& row) { return !LosesBy(row.lc_enum, Loss::生气); };
    static const std::vector<Tutorial> tutorials = {
        {1, 1, 1, {3010, 3020, 3040}, {{3010, {4010}}}, {{2, {4050, 4010}}}, "", any},
        {1, 2, 1, {3010, 3020, 3040, 3070}, {}, {{2, {4120}}}, "", any},
        {1, 5, 1, {}, {}, {}, "dishes must be the goal", [](const CF2_1& row) { return row.t_enum == Target::上一定的菜品; }},
        {1, 6, 1, {}, {}, {}, "the day must run by the clock", [](const CF2_1& row) { return row.m_enum == Mode::时间模式; }},
        {1, 7, 1, {}, {}, {{2, {}}}, "likes must be the goal", [](const CF2_1& row) { return row.t_enum == Target::获得一定点赞; }},
        {1, 9, 1, {}, {{3020, {4030}}, {3030, {4120}}}, {}, "nothing may be forbidden", nothingForbidden},
        {1, 11, 1, {}, {{3030, {4050, 4120}}, {3010, {4010}}}, {{2, {4050, 4120, 4010}}}, "nothing may be forbidden", nothingForbidden},
        {1, 13, 1, {}, {}, {}, "burning must be forbidden", [](const CF2_1& row) { return row.lc_enum == Loss::烤糊; }},
        {1, 15, 1, {}, {}, {}, "throwing away must be forbidden", [](const CF2_1& row) { return row.lc_enum == Loss::垃圾; }},
        {2, 1, 1, {3010, 3100, 3110}, {{3010, {4010}}}, {{2, {4047, 4010}}}, "nothing may be forbidden", nothingForbidden},
        {2, 4, 1, {}, {}, {{2, {}}}, "customers may leave angry", angerAllowed},
        {2, 6, 3, {}, {}, {}, "anger must be forbidden", [](const CF2_1& row) { return row.lc_enum == Loss::生气; }},
        {2, 9, 1, {}, {}, {{2, {}}, {3, {}}}, "customers may leave angry", angerAllowed},
        {2, 19, 1, {}, {}, {{2, {}}}, "customers may leave angry", angerAllowed},
    };
    return tutorials;
}

void TutorialsFindTheirThings(Kitchen& k, Check&) {
    if (k.world != 1 || !k.OnMap()) return;
    for (const Tutorial& tutorial : Tutorials()) {
        if (tutorial.kitchen != k.number) continue;
        auto found = k.levels.find({tutorial.level, tutorial.star});
        if (found == k.levels.end()) continue;
        const CF2_1& row = *found->second;
        auto say = [&](std::string_view table, std::string text) {
            k.Say(table, row.id, "", fmt::format("the tutorial of level {} misses it: {}", row.lv, text));
        };
        for (int device : tutorial.devices)
            if (k.Opens(device) > row.lv) say("CF2_1", fmt::format("{} isn't open", k.Name(device)));
        for (auto& [device, foods] : tutorial.foods)
            for (int food : foods)
                if (std::ranges::none_of(k.Presets(row.id, Preset::默认烹饪设备内的食物, device),
                                         [&](const CF2_2* held) { return held->p2 == food; }))
                    say("CF2_2", fmt::format("no {} in {}", k.Name(food), k.Name(device)));
        for (auto& [place, dishes] : tutorial.wishes) {
            auto customers = k.Presets(row.id, Preset::店铺内顾客点菜, place);
            auto wishes = customers.empty() ? std::vector<int>() : Wishes(*customers.front());
            if (customers.empty()) say("CF2_2", fmt::format("nobody waits at place {}", place));
            else
                for (int dish : dishes)
                    if (std::ranges::find(wishes, dish) == wishes.end())
                        say("CF2_2", fmt::format("the customer at place {} doesn't wish for {}", place, k.Name(dish)));
        }
        if (!tutorial.test(row)) say("CF2_1", std::string(tutorial.goal));
    }
    // A step taps, and looks for the result a moment later.
    for (auto [number, food, device, result] : {std::array{1, 4030, 3030, 4050}, std::array{2, 4041, 3030, 4045}})
        if (number == k.number && std::ranges::none_of(k.config.m_CF5_Craft->data, [&](const CF5& row) {
                return std::tuple(row.f1, row.did, row.fr, row.ts1, row.td) == std::tuple(food, device, result, 0, 0);
            }))
            k.Say("CF5", "", "", fmt::format("{} must become {} at once", k.Name(food), k.Name(result)));
    for (int upgrade : k.number == 1 ? std::vector{30, 40, 50} : std::vector<int>())
        if (!k.config.GetUpgradeConfigById(upgrade)) k.Say("CF6", upgrade, "", "the tutorials need it");
}

void NewDishGuides(Kitchen& k, Check&) {
    auto rows = k.Params(Param::新菜品强引导);
    std::ranges::copy(k.Params(Param::新菜品弱引导), std::back_inserter(rows));
    for (const CF1* row : rows) {
        bool strong = row->p_enum == Param::新菜品强引导; // a weak one gives way to a tutorial
        if (strong && std::ranges::any_of(Tutorials(), [&](const Tutorial& t) {
                return k.OnMap() && k.world == 1 && t.kitchen == k.number && t.level == row->p1 && t.star == 1;
            }))
            k.Say("CF1", row->id, "p1", fmt::format("level {} has a tutorial of its own", row->p1));
        if (auto level = k.levels.find({row->p1, 1}); strong && level != k.levels.end())
            if (k.Presets(level->second->id, Enum_CF2_2_p::店铺内顾客点菜).empty())
                k.Say("CF1", row->id, "p1", fmt::format("level {} opens without the customer and the foods that its guide needs", row->p1));
        if (!row->p2 && !row->p3 && !row->p7) k.Say("CF1", row->id, "", "it points at nothing");
        std::set<int> devices;
        if (row->p2) devices.insert(row->p2);
        for (int food : {row->p3, row->p7}) {
            if (food && !k.foods.contains(food)) k.Say("CF1", row->id, "p3", fmt::format("there is no food {}", food));
            else if (food) devices.merge(k.Needs(food));
        }
        for (int device : devices)
            if (k.Opens(device) > row->p1) k.Say("CF1", row->id, "p1", fmt::format("{} isn't open in level {}", k.Name(device), row->p1));
    }
}

constexpr struct {
    std::string_view about;
    void (*run)(Kitchen& kitchen, Check& check);
} rules[] = {
    {"Parameters stand once", ParamsOnce},
    {"Levels run without gaps, each with its stars", LevelsWithoutGaps},
    {"A level names grades and pools that exist", GradesExist},
    {"Every customer finds a dish on the menu", PoolsYieldDishes},
    {"Dish pools hold dishes, and none leads back to itself", DishPoolsEnd},
    {"Goals can be reached and grow with the stars", GoalsAreFair},
    {"What customers order can be made", DishesCanBeMade},
    {"What a level opens with fits in", PresetsFit},
    {"Devices open once, and what they make leads to a dish", DevicesWork},
    {"Slots stand in their order", SlotsStandInOrder},
    {"Devices, foods and orders have their looks", EverythingHasLooks},
    {"Recipes are there for every level of their device", RecipesFit},
    {"Food stays on the heat until it is done", FoodStaysOnTheHeat},
    {"Food that burns can be thrown away", FoodBurns},
    {"Merged dishes can be built one part at a time", MergedDishes},
    {"Dishes have rising prices and name their devices", DishesHavePrices},
    {"Upgrades show what they do", UpgradesTellTheTruth},
    {"Tips recommend upgrades that are open", TipsAreOpen},
    {"Tutorials find their devices, foods, customers and goals", TutorialsFindTheirThings},
    {"New-dish guides point at what is there", NewDishGuides},
};

const CheckRule all("Kitchens can be played", [](Check& check) {
    check.Count("kitchens", int(Kitchen::All(check).size()));
    for (auto& kitchen : Kitchen::All(check))
        for (auto& rule : rules) rule.run(*kitchen, check);
});

} // namespace
