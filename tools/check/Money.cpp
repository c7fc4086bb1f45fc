// What the bar and the cells of a reward show.
#include "check/Check.h"
#include "config/map/MapWorldConfig.h"
#include "engine/files/Baked.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

namespace {

// Looks for the pictures of money and rewards. The first rule searches the text of the currency
// prefab for each world's coin, the second asks the baked pictures for each item of the enum. A
// new world or item is therefore asked for its picture as soon as it is added.
const CheckRule coins("Every world has its coin", [](Check& check) {
    const std::string worlds = "Assets/Kitchen/CD/Assets/MapWorldConfig.asset", bar = "Assets/Kitchen/UI_Pub/Prefab/currency.prefab";
    const std::string* text = check.Text(bar);
    // If the prefab can't be read, every world is reported. The slash and the ending keep coin_1
    // from matching coin_11.
    for (const MapWorldConfig& world : check.Rows<MapWorldConfig>(worlds))
        if (!text || text->find(fmt::format("/coin_{}.png", world.world_id)) == text->npos)
            check.Say(worlds, world.world_id, "", fmt::format("YmWorldCoins in {} lacks its coin", bar));
});

const CheckRule items("Every item that a reward can hold has its picture", [](Check& check) {
    using Item = Enum_CD0_GConfig_data;
    // These items need no picture under their own number. An item added here is no longer checked.
    constexpr Item borrowTheirs[] = {Item::超级炊具无限,       Item::双倍收入无限,  Item::立即烹饪无限, Item::自动上菜无限,
                                     Item::超级炊具限时,       Item::立即烹饪限时,  Item::自动上菜限时, Item::免看广告,
                                     Item::获得无限体力一分钟, Item::挑战关卡经验值};
    for (auto [id, name] : MembersOf(Item{}))
        if (auto key = fmt::format("Assets/Kitchen/KitchenFight/UI/Sprite/icon/{}.png", id);
            !std::ranges::count(borrowTheirs, Item(id)) && !Baked::FindPicture(key))
            check.Say("code", fmt::format("there is no picture {} for the item {}", key, name));
});

} // namespace
