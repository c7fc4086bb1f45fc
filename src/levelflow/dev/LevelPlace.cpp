#include "levelflow/dev/LevelPlace.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/core/Words.h"
#include "engine/files/Asset.h"
#include "foundation/core/Lists.h"
#include "userdata/map/MapDataManager.h"

constexpr int FirstEvent = 900; // of the level types

static std::optional<LevelType> EventNamed(std::string_view word) {
    auto sameLetter = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    for (auto [number, name] : MembersOf(LevelType{}))
        if (number >= FirstEvent && !word.empty() && std::ranges::equal(word, name.substr(0, word.size()), sameLetter))
            return LevelType(number);
    return std::nullopt;
}

std::optional<LevelPlace> LevelPlace::Read(std::string_view text) {
    LevelPlace place;
    std::vector<int> numbers;
    if (std::size_t colon = text.find(':'); colon != text.npos) {
        auto type = EventNamed(text.substr(0, colon));
        if (!type) return std::nullopt;
        place.type = *type;
        text.remove_prefix(colon + 1);
        if (Assets::Exists(Ym_FightDataLoader::ParseKitchenAssetPath(int(*type), 1) + "/GameLv.prefab")) numbers.push_back(int(*type));
    }
    for (std::string_view part : Pieces(text, '-')) {
        auto number = ReadNumber(part);
        if (!number) return std::nullopt;
        numbers.push_back(*number);
    }
    if (numbers.size() < 2 || numbers.size() > 4) return std::nullopt;
    place.id = {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : 0, numbers.size() > 3 ? numbers[3] : 1};
    return place;
}

LevelStart LevelPlace::Start(int level, int star) const {
    return {.id = {id.world, id.kitchen, level, star}, .params = {.type = type}, .modeTest = OfEvent()};
}

std::string LevelPlace::TableFolder() const {
    return fmt::format(fmt::runtime(Ym_FightDataLoader::GetDataPath(type)), id.world, id.kitchen);
}

bool LevelPlace::IsForCollectors(const CF2_1& row) const {
    const MapLevel* level = OfEvent() ? nullptr : MapDataManager::Instance().GetLevelCfg(id.world, id.kitchen, row.lv);
    return level && row.s > level->GetMaxGradeOfKey();
}
