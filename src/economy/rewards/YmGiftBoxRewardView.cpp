#include "economy/rewards/YmGiftBoxRewardView.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "engine/draw/Afterimage.h"
#include "engine/draw/SpriteRenderer.h"
#include "foundation/core/Safely.h"
#include "ui/dialogs/Turn.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/looks/AnimationEventHandler.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

const AssetKey viewTemplate("Assets/Kitchen/UI_Pub/Prefab/ym_reward_view.prefab");
constexpr AnimatorId ID_ANI_OPEN = "giftOpen", ID_ANI_SHOW = "Show";
constexpr float PixelsPerUnit = 100;

} // namespace

Task<> YmGiftBoxRewardView::ShowReward(GiftBoxParam param, const Receipt& receipt, RewardOptions options) {
    return Detached(Show(std::move(param), receipt, std::move(options)));
}

Task<> YmGiftBoxRewardView::Show(GiftBoxParam param, Receipt receipt, RewardOptions options) {
    if (receipt.Empty()) co_return;
    auto holds = RewardView::HoldBar(receipt);
    Turn turn(Turn::Dialogs);
    Subscription loading = WhileLoading(); // or a quick second tap opens a popup below the box
    co_await RewardView::CacheResource(receipt);
    Ref<Template> prefab = co_await YmGameResManager::LoadPrefab(viewTemplate);
    loading.End();
    co_await turn.Comes();
    if (prefab) {
        Ref<Node> node = prefab->Instantiate();
        Ref<YmGiftBoxRewardView> box = node->Get<YmGiftBoxRewardView>();
        box->Bind(*node);
        box->m_View->Take(receipt, options);
        node->Find("title")->SetActive(!options.title.empty());
        if (auto* bar = CurrencyBar::Instance()) bar->SetSortingOrder(node->Get<Canvas>()->m_SortingOrder + 1);
        YmInputController::AddEscapeListener(*box);

        co_await box->ProcessFlyAnimation(param);
        if (box) co_await box->Open(param.opens);
        if (box) co_await box->m_View->Run();
        Afterimage::Leave(*node, Afterimage::Way::Fades);
        node->Destroy();
    }
}

Task<> YmGiftBoxRewardView::ProcessFlyAnimation(const GiftBoxParam& param) {
    Node& box = *_animationBox->GetNode();
    giftBoxImage->m_Picture = m_LidImage->m_Picture = param.Sprite;
    glm::vec2 own = param.Sprite ? param.Sprite->Size() : glm::vec2(1); // every box opens at the template's size
    box.SetWorldPosition(glm::vec2(param.worldPosition));
    box.SetScale(param.Scale.x * std::max(own.x, own.y) / giftBoxImage->GetNode()->Size().x);
    if (param.boxFlyEndCallback) param.boxFlyEndCallback();

    glm::vec3 middle = giftOpenPosition->WorldPosition();
    _animationBox->Speed = param.Speed;
    _animationBox->OnScaleAnimation(1);
    co_await _animationBox->OnFlyToPosition(middle, middle, 0, false);
}

Task<> YmGiftBoxRewardView::Open(Sound sound) {
    giftAniAnimator->GetNode()->Get<AnimationEventHandler>()->EventDelegate = [this, sound] {
        YmKitchenSoundsManager::Play(sound);
        m_View->ShowRewards();
    };
    _rootAnimator->SetBool(ID_ANI_SHOW, true);
    giftAniAnimator->SetBool(ID_ANI_OPEN, true);
    co_await giftAniAnimator->End("adgift_open_particle");
}

bool YmGiftBoxRewardView::OnEscapePressed() {
    m_View->OnGetButtonClicked();
    return true;
}

// ---------------------------------------------------------------- where it stood

Picture* YmRewardGift::GetGiftBoxSprite() const {
    if (auto* sprite = GetNode()->Get<SpriteRenderer>()) return sprite->m_Picture.Get();
    if (auto* image = GetNode()->Get<Image>()) return image->m_Picture.Get();
    Log::Error("找不到礼盒sprite");
    return nullptr;
}

YmGiftBoxRewardView::GiftBoxParam YmRewardGift::Param() const {
    Picture* picture = GetGiftBoxSprite();
    auto* sprite = GetNode()->Get<SpriteRenderer>();
    float width = sprite ? sprite->Size().x : GetNode()->Size().x * PixelsPerUnit;
    float scale = picture ? YmIconAnimationHelper::SeenScale(*GetNode()) * width / picture->Size().x : 1;
    glm::vec3 middle = YmIconAnimationHelper::SeenAt(*GetNode());
    if (sprite) // it may stand on its foot
        middle +=
            glm::vec3((0.5f - sprite->m_Pivot) * sprite->Size() / float(PixelsPerUnit) * YmIconAnimationHelper::SeenScale(*GetNode()), 0);
    return {.worldPosition = middle, .Scale = glm::vec3(scale), .Sprite = picture};
}
