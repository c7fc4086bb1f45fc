// What the map's dialogs show of each kitchen.
#include "check/Kitchen.h"
#include "config/map/MapKitchenConfig.h"
#include "engine/files/Asset.h"

namespace {

// Looks for the icons by name in the text of the kitchen's UpgradeIcon.prefab, without loading it.
const CheckRule icons("Each upgrade has its three icons", [](Check& check) {
    for (auto& kitchen : Kitchen::All(check)) {
        const std::string key = kitchen->folder + "UpgradeIcon.prefab";
        const std::string* listed = check.Text(key);
        auto* rows = kitchen->config.GetUpgradeConfigList();
        // A prefab that is absent is excused if Kitchen::Waits holds it back. Otherwise listed
        // stays null and every icon is reported.
        if (!rows || !kitchen->OnMap() || (!listed && Kitchen::Waits(key))) continue;
        // Upgrade 7 needs "/7_1.png", "/7_2.png" and "/7_3.png". The slash keeps "17_1.png" from
        // passing for the first of them.
        for (const CF6& row : *rows)
            for (int star : {1, 2, 3})
                if (std::string name = fmt::format("{}_{}.png", row.id, star); !listed || listed->find("/" + name) == listed->npos)
                    kitchen->Say("CF6", row.id, "id", "UpgradeIcon.prefab has no " + name);
    }
});

const CheckRule houses("Each open kitchen has a picture for its dialog", [](Check& check) {
    const std::string table = "Assets/Kitchen/CD/Assets/MapKitchenConfig.asset";
    for (const MapKitchenConfig& row : check.Rows<MapKitchenConfig>(table)) {
        // World 2, kitchen 3 needs world_2/Texture/kitchen_lock/bg_3.png. Closed kitchens are let
        // off.
        std::string key = fmt::format("Assets/Kitchen/GameMap/world_{}/Texture/kitchen_lock/bg_{}.png", row.world, row.kitchen);
        if (!row.closed && !Assets::Exists(key)) check.Say(table, row.id, "kitchen", "there is no " + key);
    }
});

} // namespace
