#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"
#include "userdata/profile/AvatarDataManager.h"

// A new face, for who has coins to spare.
static bool BuyFace(PlayerBot& player) {
    if (!player.Sees("popup_avatar(Clone)")) return false;
    for (const AvatarConfig& row : AvatarDataManager::Instance().AvatarConfigs()) {
        if (row.coin == 0 || row.IsUnlocked() || !PlayerBot::Spares(row.coin)) continue;
        Node* face = player.Sees(fmt::format("Content/{}", row.id));
        if (!face) return false;
        if (face->Find("bg_select")->ActiveSelf()) return player.Try("Bg/btn_save");
        player.Approach(*face);
        return true;
    }
    return false;
}

static const BotHabit::Register faces({.move = BuyFace});
