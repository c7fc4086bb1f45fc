// Avatars, frames and nicknames.
#include "check/Check.h"
#include "config/game/AvatarConfig.h"
#include "config/game/CDRN.h"

namespace {

// Holds the avatar table against the ways of unlocking, and the nickname table against the
// channels. Each avatar row is judged by its own way, then the two that every player begins with
// are looked up by id.
const CheckRule avatars("Every avatar has its price or its hint, and the first ones are free", [](Check& check) {
    using Way = Enum_AvatarConfig_UnlockType;
    const std::string file = "Assets/Kitchen/CD/Assets/AvatarConfig.asset";
    const auto& rows = check.Rows<AvatarConfig>(file);
    for (const AvatarConfig& row : rows) {
        // Numbers arrive here as bool, so a text id of 0 counts as missing.
        auto need = [&](bool there, std::string_view column) {
            if (!there) check.Say(file, row.id, column, "its way of unlocking needs this");
        };
        Way way = row.UnlockType_enum;
        // Diamonds and coins need a price above 0, a free one needs nothing, and every other way
        // needs its first hint.
        if (way == Way::钻石解锁) need(row.diamon > 0, "diamon");
        else if (way == Way::金币解锁) need(row.coin > 0, "coin");
        else if (way != Way::免费) need(row.descrption1, "descrption1");
        // These come on top of the first hint: a level is written with a hyphen, and packs and
        // activities need a second hint.
        if (way == Way::关卡解锁) need(row.level.find('-') != row.level.npos, "level");
        if (way == Way::礼包解锁 || way == Way::活动解锁) need(row.descrption2, "descrption2");
        // Tested both ways: a frame with a low id is reported, and so is an avatar with a high
        // one.
        if ((row.id >= AvatarConfig::FirstFrame) != (row.Type_enum == Enum_AvatarConfig_Type::头像框))
            check.Say(file, row.id, "Type", fmt::format("frames have the ids from {} on", AvatarConfig::FirstFrame));
    }
    for (int id : {AvatarConfig::DefaultAvatar, AvatarConfig::DefaultFrame})
        if (auto row = std::ranges::find(rows, id, &AvatarConfig::id); row == rows.end() || row->UnlockType_enum != Way::免费)
            check.Say(file, id, "UnlockType", "every player begins with it, so it must be there and free");
});

// Player names are needed twice, at least one in Chinese and one in another language. Rows of
// other kinds don't count.
const CheckRule names("There are nicknames for every channel", [](Check& check) {
    const std::string file = "Assets/Kitchen/CD/CDRN.json";
    for (bool chinese : {false, true})
        if (std::ranges::none_of(check.Rows<CDRN>(file), [&](const CDRN& row) {
                return row.t_enum == Enum_CDRN_t::玩家 && (row.l_enum == Enum_CDRN_l::中文) == chinese;
            }))
            check.Say(file, fmt::format("there is no player's name {} Chinese", chinese ? "in" : "but in"));
});

} // namespace
