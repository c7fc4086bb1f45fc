#include "check/Kitchen.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/files/Json.h"

#include <nlohmann/json.hpp>
#include <pugixml.hpp>

// Kitchens whose pictures, sounds and templates must be complete: "KitchenFight_1_1".
static const std::vector<std::string_view> dressed = {"KitchenFight_1_1", "KitchenFight_1_2",   "KitchenFight_1_3",  "KitchenFight_1_4",
                                                      "KitchenFight_2_1", "KitchenFight_900_1", "KitchenFight_900_2"};

bool Kitchen::Waits(std::string_view file) {
    size_t begin = file.find("KitchenFight_");
    return begin != file.npos && std::ranges::find(dressed, file.substr(begin, file.find('/', begin) - begin)) == dressed.end();
}

std::vector<std::pair<std::string, LevelType>> Kitchen::TableFolders() {
    std::vector<std::pair<std::string, LevelType>> folders;
    for (auto [number, name] : MembersOf(LevelType{})) {
        std::string folder = Ym_FightDataLoader::GetDataPath(LevelType(number)) + "/";
        if (std::ranges::none_of(folders, [&](auto& known) { return known.first == folder; }))
            folders.emplace_back(folder, LevelType(number));
    }
    return folders;
}

const std::vector<std::unique_ptr<Kitchen>>& Kitchen::All(Check& check) {
    constexpr int FirstEventWorld = 900; // an event's own kitchens lie in the world that has its level type's number
    auto& kitchens = check.Keep<std::vector<std::unique_ptr<Kitchen>>>();
    if (kitchens.empty())
        for (auto& [folder, type] : TableFolders())
            for (auto& match : Check::Find(folder + "CF2_1.json")) {
                const int world = match.numbers[0];
                auto kitchen =
                    std::make_unique<Kitchen>(check, world, match.numbers[1], world >= FirstEventWorld ? LevelType(world) : type);
                if (kitchen->config.Loaded()) kitchens.push_back(std::move(kitchen));
            }
    return kitchens;
}

Kitchen::Kitchen(Check& check, int world, int number, LevelType type)
    : world(world), number(number), type(type), folder(Ym_FightDataLoader::ParseKitchenAssetPath(world, number) + "/"),
      tables(fmt::format(fmt::runtime(Ym_FightDataLoader::GetDataPath(type) + "/"), world, number)), check(check) {
    config.WorldId = world;
    config.KitchenId = number;
    auto take = [&](std::string_view file, const FieldType& row) {
        std::string key = tables + std::string(file);
        const std::string* text = check.Text(key);
        if (!text && file != "CF9.json") check.Say(key, "there is no such table");
        if (text && check.Readable(key, *text, row)) config.Take(file, *text, key);
    };
    take("CF1.json", TypeOf<CF1>());
    take("CF2_1.json", TypeOf<CF2_1>());
    take("CF2_2.json", TypeOf<CF2_2>());
    take("CF3.json", TypeOf<CF3>());
    take("CF4.json", TypeOf<CF4>());
    take("CF5.json", TypeOf<CF5>());
    take("CF6.json", TypeOf<CF6>());
    take("CF9.json", TypeOf<CF9>());
    if (!config.Loaded()) return;

    config.CountDeviceUnlockData();
    config.CountFoodMergeConfig();
    for (const CF4& row : config.m_CF4_Food->data) foods.emplace(row.id, &row);
    for (const CF3& row : config.m_CF3_Device->data) devices.emplace(row.id, &row);
    for (const CF2_1& row : config.m_CF2_1_Level->data) levels.emplace(std::pair(row.lv, row.s), &row);
    for (const CF1* row : config.m_CF1_Cfg->m_Cfg_Device) opens.emplace(row->p1, 0);
    for (const CF2_1& row : config.m_CF2_1_Level->data)
        for (int device : row.UnlockDeviceList) opens.emplace(device, row.lv);

    ReadSlots();
    steps = check.Rows<ScriptStep>(folder + "CD/steps.json");

    if (const std::string* text = check.Text(folder + "CD/names.json")) {
        const Json names = Json::parse(*text);
        for (auto& [id, name] : names.items()) m_Names.emplace(std::stoi(id), name.get<std::string>());
    }
}

int Kitchen::Opens(int device) const {
    auto found = opens.find(device);
    return found == opens.end() ? 999 : found->second;
}

bool Kitchen::IsDish(int food) const {
    auto found = foods.find(food);
    return found != foods.end() && found->second->s == 1;
}

std::vector<const CF1*> Kitchen::Params(Enum_CF1_p kind, int p1) const {
    std::vector<const CF1*> rows;
    for (const CF1& row : config.m_CF1_Cfg->data)
        if (row.p_enum == kind && (p1 == 0 || row.p1 == p1)) rows.push_back(&row);
    return rows;
}

std::vector<const CF2_2*> Kitchen::Presets(int level, Enum_CF2_2_p kind, int p1) const {
    std::vector<const CF2_2*> rows;
    for (const CF2_2& row : config.m_CF2_2_LevelCfg->data)
        if (row.id == level && row.p_enum == kind && (p1 == 0 || row.p1 == p1)) rows.push_back(&row);
    return rows;
}

std::set<int> Kitchen::Menu(int level) const {
    std::set<int> menu;
    for (const CF4& food : config.m_CF4_Food->data)
        if (food.s == 1 && std::ranges::all_of(food.UnlockDeviceList, [&](int device) { return Opens(device) <= level; }))
            menu.insert(food.id);
    return menu;
}

std::set<int> Kitchen::Dishes(int pool) const {
    std::set<int> dishes, seen;
    std::vector<int> open = {pool};
    while (!open.empty()) {
        int next = open.back();
        open.pop_back();
        if (!seen.insert(next).second) continue;
        for (const CF1* row : Params(Enum_CF1_p::随机菜品池配置, next)) {
            if (foods.contains(row->p2)) dishes.insert(row->p2);
            else open.push_back(row->p2);
        }
    }
    return dishes;
}

std::set<int> Kitchen::Makes(int level, int star) const {
    std::set<int> made;
    for (const CF3& device : config.m_CF3_Device->data)
        if (Opens(device.id) <= level) made.insert(device.CreateFoodList.begin(), device.CreateFoodList.end());
    for (size_t before = 0; before != made.size();) {
        before = made.size();
        for (const CF5& recipe : config.m_CF5_Craft->data)
            if (made.contains(recipe.f1) && (recipe.dv == 0 || recipe.dv == star) && Opens(recipe.did) <= level &&
                (recipe.td == 0 || Opens(recipe.td) <= level))
                made.insert(recipe.fr);
        for (const ScriptStep& step : steps)
            if ((!step.takes || made.contains(step.takes)) && Opens(step.by) <= level && Opens(step.on) <= level) made.insert(step.gives);
        for (const CF4& food : config.m_CF4_Food->data)
            if (!food.MergeFoodList.empty() && std::ranges::all_of(food.MergeFoodList, [&](int part) { return made.contains(part); }))
                made.insert(food.id);
    }
    return made;
}

std::set<int> Kitchen::Needs(int dish) const {
    std::set<int> devicesNeeded, seen;
    std::vector<int> open = {dish};
    while (!open.empty()) {
        int food = open.back();
        open.pop_back();
        if (!seen.insert(food).second) continue;
        for (const CF3& device : config.m_CF3_Device->data)
            if (std::ranges::find(device.CreateFoodList, food) != device.CreateFoodList.end()) devicesNeeded.insert(device.id);
        for (const CF5& recipe : config.m_CF5_Craft->data)
            if (recipe.fr == food && recipe.f1 != food) {
                devicesNeeded.insert(recipe.did);
                if (recipe.td) devicesNeeded.insert(recipe.td);
                open.push_back(recipe.f1);
            }
        for (const ScriptStep& step : steps)
            if (step.gives == food || step.via == food) {
                devicesNeeded.insert({step.by, step.on});
                if (step.takes) open.push_back(step.takes);
            }
        if (auto row = foods.find(food); row != foods.end()) std::ranges::copy(row->second->MergeFoodList, std::back_inserter(open));
    }
    return devicesNeeded;
}

std::string Kitchen::Name(int id) const {
    auto found = m_Names.find(id);
    return found == m_Names.end() ? std::to_string(id) : found->second;
}

// Its own template of that name, or the one that its GameLv borrows from another kitchen.
const std::string* Kitchen::Looks(std::string_view name) const {
    const std::string ending = fmt::format("/{}.prefab", name);
    if (const std::string* own = check.Text(folder + ending.substr(1))) return own;
    const std::string* room = check.Text(folder + "GameLv.prefab");
    const size_t end = room ? room->find(ending) : std::string::npos;
    if (end == std::string::npos) return nullptr;
    const size_t begin = room->rfind('"', end) + 1;
    return check.Text(room->substr(begin, end - begin) + ending);
}

// Devices are drawn in Device.prefab: "3010_2" is a look of device 3010, and every look has all slots.
void Kitchen::ReadSlots() {
    const std::string* text = Looks("Device");
    pugi::xml_document file;
    if (!text || !file.load_string(text->c_str())) return;
    std::function<void(pugi::xml_node, int)> collect = [&](pugi::xml_node node, int device) {
        const std::string_view name = node.name();
        if (name == "slot") slots.push_back({device, node.attribute("order").as_int(1), node.attribute("level").as_int(1)});
        if (name == "Ym_VisualFoodFlyTarget" && !slots.empty()) slots.back().catches = true;
        if (name == "Ym_VisualDevice_FoodThrowPoint") throwers.insert(device);
        for (pugi::xml_node child : node.children()) collect(child, device);
        if (pugi::xml_node part = file.find_child_by_attribute("part", "name", node.name())) collect(part, device);
    };
    for (pugi::xml_node look : file.child("node").children())
        if (std::string_view name = look.attribute("name").value(); name.ends_with("_1")) collect(look, std::atoi(name.data()));
}

std::set<std::string> Kitchen::Views(std::string_view name) const {
    std::set<std::string> views;
    const std::string* text = Looks(name);
    pugi::xml_document file;
    if (text && file.load_string(text->c_str()))
        for (pugi::xml_node view : file.child("node").children()) views.insert(view.attribute("name").value());
    return views;
}
