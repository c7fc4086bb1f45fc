#include "economy/flights/YmFloatAnimationHelper.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/rewards/RewardObject.h"
#include "engine/motion/Tween.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/widgets/PropsItem.h"

namespace {

const AssetKey entryTemplate("Assets/Kitchen/UI_Pub/Prefab/YmFloatAnimationItem.prefab");
constexpr float DrawnSize = 100, Gap = 10, Rise = 50;

Task<> Fill(Ref<PropsItem> entry, RewardObject what, int world) {
    co_await what.Fill(*entry, world);
    Node* number = entry ? entry->GetNode()->Find("num") : nullptr;
    if (!number || !what.IsItem()) co_return;
    bool timed = Reward::IsTimed(Reward::Item(what.mRewardID));
    number->Get<Text>()->SetText("+" + (timed ? PropsItem::GetTimeString(what.mCount) : std::to_string(what.mCount)));
}

Task<> ShowCollectAnimation(Ref<Node> entry, glm::vec2 scale) {
    entry->SetScale(0.f);
    glm::vec2 risen = glm::vec2(entry->Position()) + glm::vec2(0, Rise);
    co_await Tween::Scale(*entry, scale + 0.1f, 0.25f, Ease::InQuad);
    co_await Tween::Scale(*entry, scale, 0.1f, Ease::InQuad);
    co_await Tween::Move(*entry, risen, 0.4f, Ease::InQuad);
    if (entry) co_await Tween::Alpha(*entry, 0, 0.4f);
    entry->Destroy();
}

} // namespace

Task<> YmFloatAnimationHelper::ShowFloatAnimation(Ref<Node> parent, glm::vec2 size, Receipt receipt) {
    using enum RewardObject::Kind;
    Reward reward = receipt.given;
    reward.diamonds += int(receipt.ownedAvatars.size()) * Receipt::DiamondsForOwnedAvatar;
    auto all = RewardObject::Of(reward, {Coins, Diamonds, Score, Avatars, Items});
    if (reward.coins > 0) co_await CurrencyBar::Load(); // it has the worlds' coins
    Ref<Template> prefab = all.empty() ? nullptr : co_await YmAsyncLoader::LoadAssetAsync<Template>(entryTemplate);

    std::vector<Task<>> entries;
    for (int i = 0; prefab && parent && i < int(all.size()); ++i) {
        Node* entry = prefab->Instantiate(parent.Get());
        entry->SetPosition(all.size() == 1 ? glm::vec2(size.x / 2, 0) : (size + Gap) * glm::vec2(i % 2, -(i / 2)));
        Fill(entry->GetOrAdd<PropsItem>(), all[i], reward.world).Forget();
        entries.push_back(ShowCollectAnimation(entry, size / DrawnSize));
    }
    for (auto& entry : entries) co_await entry;
}
