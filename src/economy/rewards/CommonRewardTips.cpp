#include "economy/rewards/CommonRewardTips.h"

#include "economy/rewards/RewardObject.h"
#include "engine/draw/Afterimage.h"
#include "engine/layout/Canvas.h"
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

// Near an edge of the screen the bubble leans inward, as far as its tail allows.
void CommonRewardTips::LateUpdate() {
    constexpr float EdgeRoom = 16, TailRoom = 44;
    const Node* screen = nullptr;
    for (Node* above = GetNode(); above; above = above->Parent())
        if (above->Get<Canvas>()) screen = above;
    if (!screen || !_rewardsContent) return;
    const float half = _rewardsContent->Size().x * _rewardsContent->Scale().x / 2, x = screen->ToLocal(GetNode()->WorldPosition()).x;
    const float free = std::max(0.f, screen->Size().x / 2 - EdgeRoom - half), most = std::max(0.f, half - TailRoom);
    _rewardsContent->SetPosition(glm::vec2(std::clamp(std::clamp(x, -free, free) - x, -most, most), _rewardsContent->Position().y));
}

void CommonRewardTips::RemoveTips() {
    if (!GetNode()->ActiveInTree()) return;
    auto dismissed = std::exchange(_dismissCallback, nullptr);
    Afterimage::SetActive(*GetNode(), false);
    if (dismissed) dismissed();
}
