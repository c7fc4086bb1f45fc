#include "check/Level.h"

#include "check/Kitchen.h"
#include "check/Scripts.h"
#include "config/levels/CF0_7.h"
#include "foundation/core/Lists.h"

namespace {

std::string_view section; // comes with its first line

// Lines of "goal:   60 coins".
template <class... Args>
void Line(std::string_view head, fmt::format_string<Args...> text, Args&&... args) {
    if (!section.empty()) fmt::print("\n{}\n", std::exchange(section, ""));
    fmt::print("{:<12}{}\n", head, fmt::format(text, std::forward<Args>(args)...));
}

std::string_view Things(Enum_CF2_1_t target) {
    return target == Enum_CF2_1_t::获得一定金币 ? "coins" : target == Enum_CF2_1_t::获得一定点赞 ? "likes" : "dishes";
}

std::string Forbidden(Enum_CF2_1_lc loss) {
    constexpr std::string_view texts[] = {"nothing",
                                          "angry customers",
                                          "burnt food",
                                          "thrown food",
                                          "angry customers and burnt food",
                                          "angry customers and thrown food",
                                          "burnt and thrown food",
                                          "any slip"};
    return int(loss) < 8 ? std::string(texts[int(loss)]) : "drawn at each start";
}

std::string Names(const Kitchen& k, const auto& ids) {
    std::string text;
    for (int id : ids)
        if (id) text += fmt::format("{}{}", text.empty() ? "" : " + ", k.Name(id));
    return text;
}

std::string Seconds(int from, int to) { return from == to ? fmt::format("{} s", from) : fmt::format("{} to {} s", from, to); }

// "3x Pancake, 2x Coffee"; a pool within a pool stands in brackets.
std::string Drawn(const Kitchen& k, int pool, int depth = 0) {
    std::string text;
    for (const CF1* dish : k.Params(Enum_CF1_p::随机菜品池配置, pool))
        text += fmt::format("{}{}x {}", text.empty() ? "" : ", ", dish->p3,
                            k.foods.contains(dish->p2) ? k.Name(dish->p2)
                            : depth > 5                ? "…"
                                                       : fmt::format("({})", Drawn(k, dish->p2, depth + 1)));
    return text;
}

void PrintPool(const Kitchen& k, int pool) {
    for (const CF1* order : k.Params(Enum_CF1_p::顾客随机池配置, pool)) {
        std::string wish = Names(k, std::array{order->p4, order->p5, order->p6});
        if (order->p8) wish += fmt::format("{}{} from {}", wish.empty() ? "" : " + ", order->p9, Drawn(k, order->p8));
        Line("", "{}x {}", std::max(1, order->p7), wish);
    }
}

// Those of the level's devices, then what is declared.
void PrintScripts(const Kitchen& k, int lv) {
    for (const CF9& trigger : k.config.m_VisualConfig->data) {
        if (!IsTrigger(trigger) || k.Opens(trigger.p1) > lv) continue;
        section = "script";
        for (const CF9* row : RowsOf(k, trigger)) Line(fmt::format("{:>8}", row->id), "{}", InWords(k, *row));
    }
    section = "declared";
    for (const CF9& row : k.config.m_VisualConfig->data)
        if (IsDeclaration(row)) Line(fmt::format("{:>8}", row.id), "{}", InWords(k, row));
}

} // namespace

int PrintLevel(Check& check, const std::string& name) {
    int world = 0, number = 0, lv = 0, star = 1;
    std::sscanf(name.c_str(), "%d-%d-%d-%d", &world, &number, &lv, &star);
    auto& kitchens = Kitchen::All(check);
    auto kitchen = std::ranges::find_if(kitchens, [&](auto& k) { return k->world == world && k->number == number; });
    const CF2_1* row = kitchen == kitchens.end() ? nullptr : (*kitchen)->config.GetLevelConfigByLevelStar(lv, star);
    if (!row) {
        for (auto& fault : check.Faults()) fmt::print("{}\n", fault.Line());
        fmt::print("there is no level {}; levels are called 1-1-1, or 1-1-1-2 for the second star\n", name);
        return 1;
    }
    const Kitchen& k = **kitchen;
    const CF1::Helper& params = *k.config.m_CF1_Cfg;
    const std::set<int> menu = k.Menu(lv);

    fmt::print("{}-{}-{} star {}\n", world, number, lv, star);
    Line("day", "{} {}", row->m1, row->m_enum == Enum_CF2_1_m::顾客模式 ? "customers" : "seconds");
    Line("goal", "{} {}", row->t1, Things(row->t_enum));
    Line("forbidden", "{}", Forbidden(row->lc_enum));
    if (const CF1* patience = params.GetParam1(row->h1)) Line("patience", "{} s", patience->p2);
    if (const CF1* arrival = params.GetParam2(row->h2)) Line("arrivals", "every {}", Seconds(arrival->p2, arrival->p3));
    if (const CF1* first = params.GetFirstCustomer(row->h11)) Line("", "the first after {} s", first->p2);
    if (const CF1* burning = params.GetOvercookParam(row->h1a)) Line("burns", "after {} s", burning->p2);
    if (!row->UnlockDeviceList.empty()) Line("new", "{}", Names(k, row->UnlockDeviceList));
    for (auto& tip : row->UpgradeOrderList)
        if (const CF6* upgrade = k.config.GetUpgradeConfigById(tip.Id)) {
            auto text = check.Texts().find(upgrade->lid);
            Line("buy", "{} from star {} to {}", text == check.Texts().end() ? std::to_string(tip.Id) : text->second.in.at("en"), tip.Star,
                 tip.Star + 1);
        }

    section = "at the start";
    for (const CF2_2* preset : k.Presets(row->id, Enum_CF2_2_p::默认烹饪设备内的食物))
        Line("", "{} in {}", k.Name(preset->p2), k.Name(preset->p1));
    for (const CF2_2* preset : k.Presets(row->id, Enum_CF2_2_p::店铺内顾客点菜))
        Line("", "a customer at place {} wishes for {}, {} s of patience", preset->p1,
             Names(k, std::array{preset->p3, preset->p4, preset->p5}), preset->p2);
    section = "customers";
    for (int pool : {row->h3, row->h4})
        if (pool) PrintPool(k, pool);

    section = "dishes";
    for (int dish : menu) {
        const CF4& food = *k.foods.at(dish);
        int price = food.p1;
        if (!food.MergeFoodList.empty()) {
            price = 0;
            for (int part : food.MergeFoodList) price += k.foods.at(part)->p1;
        }
        Line("", "{} {}, {} coins{}", dish, k.Name(dish), price,
             food.MergeFoodList.empty() ? "" : fmt::format(": {}", Names(k, food.MergeFoodList)));
    }
    section = "devices";
    for (auto& [id, device] : k.devices) {
        if (k.Opens(id) > lv) continue;
        Line("", "{} {}{}", id, k.Name(id),
             device->CreateFoodList.empty() ? "" : fmt::format(": gives {}", Names(k, device->CreateFoodList)));
        for (const CF5& recipe : k.config.m_CF5_Craft->data) {
            if (recipe.did != id || recipe.dv > 1) continue;
            std::string time = recipe.ts1 > 0 ? fmt::format("{} s", recipe.ts1 / 1000) : "at once";
            Line("", "    {} becomes {}{}, {}{}", k.Name(recipe.f1), recipe.frc > 1 ? fmt::format("{}x ", recipe.frc) : "",
                 k.Name(recipe.fr), time, recipe.td ? fmt::format(", and goes to {}", k.Name(recipe.td)) : "");
        }
    }
    section = "what joins";
    for (int dish : menu)
        if (auto rules = k.config.GetFoodMergeCfgByTargetId(dish))
            for (size_t i = 0; i < rules->size(); i += 2)
                Line("", "{} + {} = {}", k.Name((*rules)[i].Id1), k.Name((*rules)[i].Id2), k.Name(dish));
    if (k.config.m_VisualConfig) PrintScripts(k, lv);
    return 0;
}
