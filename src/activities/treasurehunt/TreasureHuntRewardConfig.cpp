#include "activities/treasurehunt/TreasureHuntRewardConfig.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/files/Asset.h"
#include "userdata/player/MainSave.h"

static const AssetKey bagPicture("Assets/Kitchen/Act_TreasureHunt/Sprites/gift_bag_{0}.png", "1,2");

static std::string ObtainedKey(int id) { return fmt::format("TreasureHuntRwardObtainPrefix{}", id); }

void TreasureHuntRewardConfig::Describe(Fields& f) {
    f("id", &id), f("card_id", &card_id), f("phase", &phase), f("index", &index);
    f("diamond", &diamond), f("coin", &coin), f("props", &props).To("items"), f("avatarId", &avatarId).To("avatar");
    f("probability", &probability), f("box_id", &box_id);
}

void TreasureHuntRewardConfig::Derive() {
    PropsDictionary = ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id));
    AvatarIds.clear();
    for (const std::string& avatar : ReadNames(avatarId)) {
        if (auto number = ReadNumber(avatar)) AvatarIds.push_back(*number);
        else Log::Error("头像id配置错误!");
    }
}

std::string TreasureHuntRewardConfig::BagPicture(const std::string& boxId) { return *Format(bagPicture, boxId); }

std::string TreasureHuntRewardConfig::ToString() const {
    if (coin > 0) return fmt::format("金币:×{}", coin);
    if (diamond > 0) return fmt::format("钻石:×{}", diamond);
    if (!PropsDictionary.empty()) return fmt::format("{}:×{}", TextOf(PropsDictionary[0].first), PropsDictionary[0].second);
    if (IsGiftBag()) return box_id == "1" ? "普通礼盒:×1" : "高级礼盒:×1";
    if (!AvatarIds.empty()) return fmt::format("头像/头像框:×{}", AvatarIds[0]);
    return "奖励配置错误";
}

bool TreasureHuntRewardConfig::IsAwardObtained() const { return MainSave().ReadBool(ObtainedKey(id)); }
void TreasureHuntRewardConfig::SetAwardObtained() const { MainSave().WriteBool(ObtainedKey(id), true); }
void TreasureHuntRewardConfig::ResetAwardStatus() const { MainSave().WriteBool(ObtainedKey(id), false); }
