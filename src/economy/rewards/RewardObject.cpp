#include "economy/rewards/RewardObject.h"

#include "config/game/AvatarConfig.h"
#include "engine/files/Asset.h"
#include "ui/widgets/PropsItem.h"

static const AssetKey ticketIcon("Assets/Kitchen/UI_Pub/Sprites/icon/gold_icon.png");

std::vector<RewardObject> RewardObject::Of(const Reward& reward, std::initializer_list<Kind> order) {
    std::vector<RewardObject> all{{Kind::Diamonds, 0, reward.diamonds}, {Kind::Coins, 0, reward.coins}, {Kind::Score, 0, reward.passScore}};
    for (auto [item, count] : reward.items) all.push_back({Kind::Items, int(item), count});
    for (int avatar : reward.avatars) all.push_back({Kind::Avatars, avatar, 1});

    std::vector<RewardObject> cells;
    for (Kind kind : order)
        std::ranges::copy_if(all, std::back_inserter(cells), [&](auto& cell) { return cell.mKind == kind && cell.mCount > 0; });
    return cells;
}

std::string RewardObject::BuildFilePath(int avatarId) { return AvatarConfig::PictureOf(avatarId); }

Task<> RewardObject::Fill(PropsItem& cell, int world) const {
    switch (mKind) {
    case Kind::Diamonds: return cell.UpdateCurrencyItem(CurrencyType::DIAMOND, mCount);
    case Kind::Score: return cell.UpdateGoldenTicketItem(ticketIcon, mCount);
    case Kind::Items: return cell.UpdateItem(mRewardID, mCount);
    case Kind::Avatars: return cell.UpdateAvatar(mRewardID);
    default:
        Task<> filled = cell.UpdateCurrencyItem(CurrencyType::COIN, mCount);
        cell.UpdateCoinIcon(world);
        return filled;
    }
}
