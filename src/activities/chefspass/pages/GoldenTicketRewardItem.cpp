#include "activities/chefspass/pages/GoldenTicketRewardItem.h"

#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/rewards/CommonRewardTips.h"
#include "economy/rewards/RewardObject.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"

GoldenTicketRewardItem& GoldenTicketRewardItem::Add(const Node& pattern, Node& row, const GoldenTicketRewardConfig& card) {
    Node* node = Copy(pattern, &row);
    node->SetName(fmt::format("{}{}", card.IsGolden() ? "golden" : "free", card.level));
    node->SetActive(true);
    auto& item = *node->Get<GoldenTicketRewardItem>();
    item.SetData(card);
    return item;
}

void GoldenTicketRewardItem::SetData(const GoldenTicketRewardConfig& card) {
    Bind(*GetNode());
    _config = &card;
    const bool box = card.IsGiftBox();
    _giftBoxIcon->SetActive(box);
    _extraIcon->SetActive(card.IsGolden() && card.level == 0);
    _propItem->GetNode()->SetActive(!box);
    if (!box) FillCell(*_propItem);
    if (_levelText) _levelText->SetText(card.level ? std::to_string(card.level) : "");
    if (_dotOrigin) _dotOrigin->SetActive(card.level == 0);
}

void GoldenTicketRewardItem::FillCell(PropsItem& cell) const {
    using enum RewardObject::Kind;
    const auto all = RewardObject::Of(_config->Gift(), {Items, Avatars, Diamonds, Coins});
    if (all.empty()) return;
    const RewardObject& first = all.front();
    if (first.mKind != Diamonds && first.mKind != Coins) first.Fill(cell, 0).Forget();
    else cell.UpdateCurrencyItem(first.mKind == Coins ? CurrencyType::COIN : CurrencyType::DIAMOND, first.mCount, true).Forget();
}

glm::vec3 GoldenTicketRewardItem::Top() const { return CommonRewardTips::PlaceOver(*GetNode()); }

void GoldenTicketRewardItem::UpdateView(State state, bool passed) {
    constexpr float Faded = 0.45f;
    m_State = state;
    const bool ready = state == State::Ready, taken = state == State::Taken;
    _bgImage->SetActive(!ready && !taken);
    m_ReadyFace->SetActive(ready);
    _btnGet->SetActive(ready);
    _particle->SetActive(passed && !taken); // also behind a lock: it could be had
    m_TakenFace->SetActive(taken);
    _obtainedNode->SetActive(taken);
    _lockNode->SetActive(state == State::Locked);
    for (Node* reward : {_propItem->GetNode(), _giftBoxIcon.Get(), _extraIcon.Get()})
        reward->Get<CanvasGroup>()->m_Alpha = taken ? Faded : 1;
    _propItem->GetNode()->Find("num")->SetScale(taken ? 0.f : 1.f); // the cell switches it on when its picture comes
    if (_dotAvailable) _dotAvailable->SetActive(passed);
}

void GoldenTicketRewardItem::ShowDotAnimation() {
    if (_dotAnimator) _dotAnimator->Play("dot");
    ShowGetBtnAnimation();
}

void GoldenTicketRewardItem::ShowGetBtnAnimation() {
    if (m_State == State::Ready) _animator->Play("golden_item_btnIn");
}

Task<> GoldenTicketRewardItem::ShowCollectionAnimation(Node& above) {
    Ref<Node> rising = Copy(*_propItem->GetNode(), &above);
    FillCell(*rising->Get<PropsItem>());
    rising->SetWorldPosition(_propItem->GetNode()->WorldPosition());
    UpdateView(State::Taken, true);
    _animator->Play("golden_item_get");
    co_await YmAnimatorExt::PlayAsync(*rising->Get<Animator>(), "goldenRewardPropsItem_hide");
    rising->Destroy();
}

Task<> GoldenTicketRewardItem::ShowCollectAnimation(Receipt receipt, float aniNodeScale, bool inActiceSelf) {
    constexpr int Fliers = 2;
    constexpr float AfterLanding = 0.3f;
    const bool box = _config->IsGiftBox();
    if (!box && _config->diamond < 1 && _config->coin < 1) { // items and lives fly as from any cell
        co_await _propItem->ShowCollectAnimation(aniNodeScale, inActiceSelf);
        co_return;
    }
    Ref<Node> icon = box ? _giftBoxIcon.Get() : _propItem->GetNode()->Find("icon");
    Picture* picture = icon->Get<Image>()->m_Picture.Get();
    const glm::vec3 from = icon->WorldPosition();
    if (inActiceSelf) _propItem->GetNode()->SetActive(false);
    if (box) {
        icon->SetActive(false);
        co_await YmGiftBoxRewardView::ShowReward({.worldPosition = from, .Scale = glm::vec3(aniNodeScale), .Sprite = picture}, receipt);
        icon->SetActive(!inActiceSelf);
    } else if (_config->diamond > 0) co_await YmIconAnimationHelper::ShowDiamondFlyAnimation(from, Fliers, aniNodeScale);
    else co_await YmIconAnimationHelper::ShowCoinFlyAnimation(picture, from, Fliers, aniNodeScale);
    co_await Seconds(AfterLanding);
}

void GoldenTicketRewardItem::OnItemBtnClicked() {
    if (OnItemClickCallback) OnItemClickCallback(*this);
}
