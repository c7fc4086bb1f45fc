#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/dev/Play.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "userdata/map/MapDataManager.h"

namespace {

void FollowAdvice(const KitchenUpgrades& upgrades) {
    while (const CF6* row = upgrades.KitchenData.GetUpgradeConfigById(upgrades.GetRecommendId())) {
        if (!upgrades.Cost(*row)) return;
        upgrades.SetStar(*row, upgrades.Star(*row) + 1);
    }
}

// Without a star, as advised.
Task<> Raise(std::optional<int> star) {
    for (MapWorld& world : MapDataManager::Instance().WorldConfigs())
        for (MapKitchen& kitchen : world.KitchenConfigs) {
            if (!world.IsOpened() || !kitchen.IsKitchenOpened()) continue;
            Ym_FightConfig* tables = co_await Ym_FightDataLoader::Instance().LoadKitchenData(kitchen.world, kitchen.kitchen);
            if (!tables) continue;
            KitchenUpgrades upgrades(*tables);
            if (star)
                for (const CF6* row : upgrades.Rows()) upgrades.SetStar(*row, *star);
            else if (kitchen.IsUnlocked()) FollowAdvice(upgrades);
        }
}

void Upgrades(Play& play, const PlayWords& words) {
    std::optional<int> star;
    if (words[0] != "advised") star = int(Play::Number(words[0]));
    if (star && (*star < 1 || *star > KitchenUpgrades::MostStars)) Play::Fail("an upgrade has one to three stars");
    play.WaitFor([] { return !MapDataManager::Instance().WorldConfigs().empty(); }, 5);
    Task<> raised = Raise(star);
    if (!play.WaitFor([&] { return raised.Done(); }, 5)) Play::Fail("the kitchens' tables don't load");
}

const PlayCommand upgrades("upgrades", "STAR|advised", "all upgrades of the open kitchens are that good, or as advised so far; unpaid",
                           Upgrades);

} // namespace
