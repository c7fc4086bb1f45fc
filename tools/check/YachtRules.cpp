// The gifts of the Yacht Cruise.
#include "activities/yacht/YachtDataManager.h"
#include "activities/yacht/YachtGift.h"
#include "check/Check.h"
#include "check/Templates.h"
#include "engine/scene/Template.h"

static const CheckRule gifts("A gift with its marker and stop ends each stage of the cruise", CheckRule::Slow, [](Check& check) {
    const std::string table = "Assets/Kitchen/CD/Assets/YachtRewardConfig.asset";
    const std::string sea = "Assets/Kitchen/Act_YachtActivity/map/Prefab/SceneYacht.prefab";
    const auto& rows = check.Rows<YachtRewardConfig>(table);
    // With no rows the scene is not loaded, and the rule ends before the count below is compared.
    Ref<Template> scene = rows.empty() ? nullptr : LoadTemplate(check, sea);
    if (!scene) return;
    constexpr int Stage = YachtDataManager::StageLength, Levels = YachtDataManager::Levels;
    if (rows.size() != Levels / Stage) check.Say(table, "each stage has one gift");
    const auto markers = scene->Root().FindAllIn<YachtGift>(Search::All);
    // Rows must stand in ascending order, since the expected level grows by one stage per row: if
    // a stage were 5 levels, they would read 5, 10, 15.
    for (int level = Stage; const YachtRewardConfig& row : rows) {
        if (row.lv != level) check.Say(table, row.id, "lv", fmt::format("its stage ends with level {}", level));
        level += Stage;
        // One marker must meet both conditions. It is matched against the row's own level, not the
        // expected one, so a misplaced row is still looked up by what it says.
        auto marks = [&](YachtGift* gift) { return gift->RewardLevel == row.lv && gift->GetNode()->Find("YachtGiftPosition"); };
        if (std::ranges::none_of(markers, marks)) check.Say(sea, fmt::format("the gift of level {} has no marker with a stop", row.lv));
    }
});
