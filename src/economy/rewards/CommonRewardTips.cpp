#include "economy/rewards/CommonRewardTips.h"

#include "economy/rewards/RewardObject.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/widgets/PropsItem.h"

void CommonRewardTips::ShowRewardTips(glm::vec3 position, const Reward& reward, std::function<void()> dismissed) {
    using enum RewardObject::Kind;
    Bind(*GetNode());
    GetNode()->SetWorldPosition(position);
    while (Node* cell = _rewardsContent->Child(0)) cell->Destroy();
    for (const RewardObject& what : RewardObject::Of(reward, {Coins, Diamonds, Score, Items, Avatars}))
        what.Fill(*_prefabObj->Instantiate(_rewardsContent)->GetOrAdd<PropsItem>(), reward.world).Forget();
    _dismissCallback = std::move(dismissed);
    GetNode()->SetActive(true);
    StopRoutines();
    StartRoutine(Stay());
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
    GetNode()->SetActive(false);
    if (dismissed) dismissed();
}
