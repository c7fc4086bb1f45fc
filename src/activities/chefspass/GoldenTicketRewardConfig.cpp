#include "activities/chefspass/GoldenTicketRewardConfig.h"

#include "config/game/AvatarConfig.h"
#include "engine/core/Log.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/profile/AvatarDataManager.h"

static constexpr auto GoldenTicketAwardObtainPrefix = "GoldenTicketAwardObtainPrefix_";

static std::string ObtainedKey(int id) { return GoldenTicketAwardObtainPrefix + std::to_string(id); }
static ItemList Items(const std::string& props, int id) {
    return ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id));
}

void GoldenTicketRewardConfig::Describe(Fields& f) {
    f("id", &id), f("score", &score), f("RewardType", &RewardType_enum), f("acitivtyId", &acitivtyId), f("props", &props).To("items");
    f("diamond", &diamond), f("coin", &coin), f("avatarId", &avatarId), f("level", &level);
}

void GoldenTicketRewardConfig::Derive() {
    PropsDictionary = Items(props, id);
    for (const std::string& avatar : ReadNames(avatarId))
        if (auto number = ReadNumber(avatar)) AvatarIds.push_back(*number);
        else Log::Error("头像id配置错误! row {}", id);
}

bool GoldenTicketRewardConfig::IsGiftBox() const {
    if (!IsGolden() || level != LastTier) return false;
    const AvatarConfig* avatar = AvatarIds.empty() ? nullptr : AvatarDataManager::Instance().GetAvatar(AvatarIds.front());
    if (!avatar) return true;
    if (!avatar->IsUnlocked()) return false;
    const DateTime won = avatar->GetAvatarUnlockedDateTime(), now = YmTimeSystem::GetCurrentDateTime();
    return won.Year() != now.Year() || won.Month() != now.Month();
}

Reward GoldenTicketRewardConfig::Gift() const {
    if (IsGiftBox()) return {.diamonds = 50, .items = {{Reward::UnlimitedLives, 30}}};
    return {.diamonds = diamond, .coins = coin, .items = PropsDictionary, .avatars = AvatarIds};
}

int GoldenTicketRewardConfig::GetAwardCount() const {
    return std::max(0, !PropsDictionary.empty() ? PropsDictionary.front().second : diamond > 0 ? diamond : coin);
}

bool GoldenTicketRewardConfig::IsAwardObtained() const { return MainSave().ReadBool(ObtainedKey(id)); }
void GoldenTicketRewardConfig::SetAwardObtained(bool obtained) const {
    if (obtained != IsAwardObtained()) MainSave().WriteBool(ObtainedKey(id), obtained);
}

void GoldenTicketFinalRewardConfig::Describe(Fields& f) {
    f("id", &id), f("props", &props).To("items"), f("diamond", &diamond), f("bill", &bill), f("coin", &coin);
    f("decorationId", &decorationId), f("count", &count);
}

void GoldenTicketFinalRewardConfig::Derive() { PropsDictionary = Items(props, id); }
