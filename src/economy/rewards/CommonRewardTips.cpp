#include "economy/rewards/CommonRewardTips.h"

#include "economy/rewards/RewardObject.h"
#include "engine/draw/Afterimage.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/widgets/PropsItem.h"

static const AssetKey diamondIcon("Assets/Kitchen/UI_Pub/Sprites/icon/diamond_icon.png");

void CommonRewardTips::ShowRewardTips(glm::vec3 position, const Reward& reward, std::function<void()> dismissed) {
    Bind(*GetNode());
    GetNode()->SetWorldPosition(position);
    UpdateRewardItems(reward);
    _dismissCallback = std::move(dismissed);
    GetNode()->SetActive(true);
    StopRoutines();
    StartRoutine(Stay());
}

void CommonRewardTips::UpdateRewardItems(const Reward& reward) {
    using enum RewardObject::Kind;
    YmGameObjectExtensions::RemoveChildren(*_rewardsContent);
    for (const RewardObject& what : RewardObject::Of(reward, {Coins, Diamonds, Score, Items, Avatars}))
        what.Fill(*_prefabObj->Instantiate(_rewardsContent)->GetOrAdd<PropsItem>(), reward.world).Forget();
}

void CommonRewardTips::CacheResource(const Reward& reward) {
    if (reward.diamonds > 0) YmAsyncLoader::LoadAssetAsync<Picture>(diamondIcon).Forget();
    for (auto [item, count] : reward.items) YmAsyncLoader::LoadAssetAsync<Picture>(PropsItem::IconOf(int(item))).Forget();
}

glm::vec3 CommonRewardTips::PlaceOver(const Node& box) {
    constexpr float NearItsTop = 0.35f;
    return glm::vec3(box.ToWorld({0, box.Size().y * NearItsTop}), box.WorldPosition().z);
}

Task<> CommonRewardTips::Stay() {
    co_await YmAnimatorExt::PlayAsync(*_animator, "GiftTips_default");
    _animator->Play("GiftTips_in");
    co_await Seconds(5);
    RemoveTips();
}

void CommonRewardTips::RemoveTips() {
    if (!GetNode()->ActiveInTree()) return;
    auto dismissed = std::exchange(_dismissCallback, nullptr);
    Afterimage::SetActive(*GetNode(), false);
    if (dismissed) dismissed();
}
