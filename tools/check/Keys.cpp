// Keys: what code names is there, in this spelling. Pictures and sounds.
#include "check/Kitchen.h"
#include "config/game/AddressableAssetManager.h"
#include "config/game/AvatarConfig.h"
#include "config/game/CD0_GConfig.h"
#include "engine/files/Asset.h"
#include "engine/files/Baked.h"
#include "foundation/tables/Sound.h"
#include "ui/sound/CD11_Sounds.h"

using Item = Enum_CD0_GConfig_data;

namespace {

using Words = std::vector<std::string>;
constexpr std::string_view parameterTable = "Assets/Kitchen/CD/Assets/CD0_GConfig.asset",
                           avatarTable = "Assets/Kitchen/CD/Assets/AvatarConfig.asset";

// What may stand for the marks of a key: AssetKey cup("Assets/…/cup_{0}.png", "item").
// Anything else is a list of words: "red,green".
struct Filling {
    std::string_view name;
    std::vector<Words> (*words)(Check& check);
};
const Filling fillings[] = {
    {"kitchen",
     [](Check& check) { // world and kitchen
         std::vector<Words> all;
         for (auto& k : Kitchen::All(check))
             if (k->OnMap()) all.push_back({std::to_string(k->world), std::to_string(k->number)});
         return all;
     }},
    {"world",
     [](Check&) {
         std::vector<Words> all;
         for (auto& match : Check::Find("Assets/Kitchen/GameMap/world_{0}/CD/MapLevelConfig.json"))
             all.push_back({std::to_string(match.numbers[0])});
         return all;
     }},
    {"item",
     [](Check& check) { // of the catalogue
         std::vector<Words> all;
         for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(std::string(parameterTable)))
             if (row.k_enum == Enum_CD0_GConfig_k::道具列表) all.push_back({row.p1});
         return all;
     }},
    {"table",
     [](Check&) {
         std::vector<Words> all;
         for (std::string_view name : AddressableAssetManager::Names()) all.push_back({std::string(name)});
         return all;
     }},
    {"language", [](Check&) { return std::vector<Words>{{"en"}, {"zhcn"}, {"zhtw"}, {"fr"}, {"es"}, {"ptbr"}, {"ger"}, {"jp"}, {"ko"}}; }},
};

std::vector<Words> WordsFor(Check& check, std::string_view fills) {
    for (const Filling& filling : fillings)
        if (filling.name == fills) return filling.words(check);
    std::vector<Words> all;
    std::istringstream list{std::string(fills)};
    for (std::string word; std::getline(list, word, ',');) all.push_back({word});
    return all;
}

std::string Fill(std::string key, const Words& words) {
    for (size_t i = 0; i < words.size(); ++i)
        for (std::string mark = fmt::format("{{{}}}", i); key.find(mark) != key.npos;) key.replace(key.find(mark), mark.size(), words[i]);
    return key;
}

const CheckRule keys("Keys that code names are there, and code loads each table", [](Check& check) {
    std::set<std::string> named;
    for (const AssetKey* key : AssetKey::All()) {
        check.Count("keys in code");
        std::string text(key->Text());
        auto all = text.find('{') == text.npos ? std::vector<Words>{{}} : WordsFor(check, key->Fills());
        if (all.empty()) check.Say("code", fmt::format("nothing fills the key {}", text));
        for (const Words& words : all)
            if (auto [filled, isNew] = named.insert(Fill(text, words)); !Assets::Exists(*filled))
                check.Say("code", fmt::format("there is no {}", *filled));
    }
    for (const std::string& key : Assets::Keys())
        if (key.starts_with("Assets/Kitchen/CD/Assets/") && !named.contains(key))
            check.Say(key, "the game doesn't load it: AddressableAssetManager::Names lacks it");
});

const CheckRule icons("Items and avatars have their pictures", [](Check& check) {
    check.Count("pictures", int(Baked::Index().pictures.size()));
    auto test = [&](std::string_view file, int row, std::string key) {
        if (!Baked::FindPicture(key)) check.Say(file, row, "", fmt::format("there is no picture {}", key));
    };
    for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(std::string(parameterTable)))
        if (row.k_enum == Enum_CD0_GConfig_k::道具列表 && Item(row.p1_vint) != Item::免看广告) // that one has a picture elsewhere
            test(parameterTable, row.id, fmt::format("Assets/Kitchen/KitchenFight/UI/Sprite/icon/{}.png", row.p1));
    for (const AvatarConfig& row : check.Rows<AvatarConfig>(std::string(avatarTable)))
        test(avatarTable, row.id, AvatarConfig::PictureOf(row.id));
});

const CheckRule sounds("Clips have names of their own, and each sound has its clip", [](Check& check) {
    std::map<std::string, std::string> clips; // by name
    for (const BakedSound& sound : Baked::Index().sounds) {
        check.Count("sounds");
        std::string name = sound.key.substr(sound.key.rfind('/') + 1);
        if (auto [known, isNew] = clips.emplace(name, sound.key); !isNew)
            check.Say(sound.key, fmt::format("{} has the same name", known->second));
    }
    const std::string table = "Assets/Kitchen/CD/Assets/CD11_Sounds.asset";
    for (const CD11_Sounds& row : check.Rows<CD11_Sounds>(table))
        if (!clips.contains(row.res)) check.Say(table, row.id, "res", fmt::format("there is no clip {}", row.res));
    for (auto [id, name] : MembersOf(Sound{}))
        if (!std::ranges::count(check.Rows<CD11_Sounds>(table), Enum_CD11_Sounds_gt(id), &CD11_Sounds::gt_enum))
            check.Say(table, fmt::format("there is no row for Sound::{}", name));
});

} // namespace
