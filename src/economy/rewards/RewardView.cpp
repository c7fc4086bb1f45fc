#include "economy/rewards/RewardView.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/rewards/AvatarPanel.h"
#include "economy/rewards/RewardObject.h"
#include "engine/draw/Afterimage.h"
#include "engine/frame/Time.h"
#include "engine/motion/Tween.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "level/control/Ym_FightManager.h"
#include "ui/widgets/PropsItem.h"

namespace {

constexpr float CellPops = 0.28f, CellsApart = 0.05f; // seconds
constexpr int DiamondFliers = 5;

void SetActive(const Ref<Node>& node, bool active) {
    if (node) node->SetActive(active);
}

void FadeAway(const Ref<Node>& node) {
    if (node) Afterimage::SetActive(*node, false);
}

void SetTitle(const Ref<YmUILangText>& text, const std::string& words) {
    if (text && !words.empty()) text->SetText(words);
}

} // namespace

void RewardView::Describe(Fields& f) {
    f("cell", &m_Cell), f("row", &m_Row), f("rows", &_rewardContainer), f("perRow", &itemPerRow);
    f("get", &_getButton), f("hint", &_continueObject), f("title", &_titleText), f("subTitle", &_subTitleText);
    f("newAvatars", &m_NewAvatars), f("ownedAvatar", &_transAnimator), f("scenery", &m_Scenery);
}

std::vector<Subscription> RewardView::HoldBar(const Receipt& receipt) {
    std::vector<Subscription> holds;
    holds.push_back(BarHolds::Freeze(receipt));
    holds.push_back(BarHolds::HoldTouch());
    return holds;
}

Task<> RewardView::CacheResource(Receipt receipt) {
    co_await CurrencyBar::Load();
    co_await AvatarPanel::CacheAvatarResource(receipt.given.avatars);
    co_await AvatarPanel::CacheAvatarResource(receipt.ownedAvatars);
}

bool RewardView::FillsTheBag(std::span<const Ref<PropsItem>> cells) {
    auto intoBag = [](auto& cell) {
        return cell->IsPropsReward() && !cell->IsTimePros() && cell->m_ItemType <= PropsItemType::CurrencyItem;
    };
    return std::ranges::any_of(cells, intoBag);
}

void RewardView::Take(const Receipt& receipt, const RewardOptions& options) {
    m_Receipt = receipt;
    _bAutoColletion = options.autoCollection;
    if (options.DelayAutoCollectReward > 0) m_CollectAt = Time::Now() + options.DelayAutoCollectReward;
    SetTitle(_titleText, options.title);
    SetTitle(_subTitleText, options.subTitle);
    _getButton->GetNode()->SetActive(false);
    SetActive(_continueObject, false);
    LayoutRewards();
    Own(Controller().Hold(Ym_FightManager::Why::Dialog)); // also where it is no dialog: an order may arrive in the middle of a level
    if (auto* bar = CurrencyBar::Instance()) Own(bar->Borrow());
}

void RewardView::LayoutRewards() {
    using enum RewardObject::Kind;
    Reward shown = m_Receipt.given;
    if (m_NewAvatars) shown.avatars.clear();
    Node* row = nullptr;
    for (const RewardObject& what : RewardObject::Of(shown, {Diamonds, Coins, Score, Items, Avatars})) {
        if (!row || row->ChildCount() == itemPerRow) {
            row = m_Row->Instantiate(_rewardContainer.Get());
            row->SetName(fmt::format("row{}", _rewardContainer->ChildCount() - 1));
        }
        Node* cell = m_Cell->Instantiate(row);
        cell->SetName(fmt::format("cell{}", _rewardItems.size()));
        cell->SetScale(0.f);
        what.Fill(*_rewardItems.emplace_back(cell->GetOrAdd<PropsItem>()), shown.world).Forget();
    }
}

void RewardView::ShowRewards() {
    if (std::exchange(_bIsRewardDisplayed, true)) return;
    float wait = 0;
    for (auto& item : _rewardItems) {
        Node* cell = item->GetNode();
        auto pop = [cell](float seconds) { cell->SetScale(Ease::OutBack.At(std::max(0.f, seconds) / CellPops)); };
        Tween::Value(*cell, -wait, CellPops, wait + CellPops, pop, Ease::Linear);
        wait += CellsApart;
    }
    if (auto* entry = _rewardContainer->Get<Animator>()) entry->SetTrigger("Show");
}

// ---------------------------------------------------------------- the steps

Task<> RewardView::Run() {
    if (m_NewAvatars && !m_Receipt.given.avatars.empty()) co_await ShowAvatarReward();
    if (Alive() && !_rewardItems.empty()) co_await WaitForGet();
    if (Alive()) co_await Collect();
    for (int avatar : m_Receipt.ownedAvatars)
        if (_transAnimator) co_await ShowAvatarTransAnimation(avatar);
}

void RewardView::OnGetButtonClicked() { m_Tapped |= _getButton->Running(); }

Task<> RewardView::TapOn(Ref<YmUIButton> button, std::optional<double> latest) {
    m_Tapped = false;
    button->SetTouchedCallBack([this] { m_Tapped = true; });
    co_await Until([&] { return m_Tapped || !Alive() || (latest && Time::Now() >= *latest && Running()); });
    button->SetTouchedCallBack({});
}

Task<> RewardView::ShowAvatarReward() {
    m_NewAvatars->Show(m_Receipt.given.avatars);
    co_await TapOn(m_NewAvatars->GetNode()->Get<YmUIButton>());
    FadeAway(m_NewAvatars->GetNode());
}

Task<> RewardView::WaitForGet() {
    bool popping = !_bIsRewardDisplayed;
    ShowRewards();
    if (_bAutoColletion) {
        co_await Seconds((popping ? CellPops + CellsApart * float(_rewardItems.size()) : 0) + m_AutoPause);
        co_await Until([this] { return Running() || !Alive(); }); // not behind another dialog
        co_return;
    }
    _getButton->GetNode()->SetActive(true);
    SetActive(_continueObject, true);
    co_await TapOn(_getButton, m_CollectAt);
    FadeAway(_getButton->GetNode());
    FadeAway(_continueObject);
}

Task<> RewardView::Collect() {
    for (auto& node : m_Scenery) FadeAway(node);
    FadeAway(m_Mask);
    if (auto* bar = CurrencyBar::Instance()) {
        bar->Show(CurrencyType::ALL);
        bar->pacIcon->SetActive(FillsTheBag(_rewardItems));
    }
    std::vector<Task<>> flights;
    for (auto& cell : std::exchange(_rewardItems, {})) flights.push_back(cell->ShowCollectAnimation(1, true));
    co_await Until([&] { return std::ranges::all_of(flights, &Task<>::Done) || !Alive(); });
}

Task<> RewardView::ShowAvatarTransAnimation(int avatar) {
    Ref<Node> panel = _transAnimator->GetNode(), diamonds = panel->Find("diamond_content");
    if (auto* bar = CurrencyBar::Instance()) bar->pacIcon->SetActive(false);
    SetActive(m_Mask, true);
    AvatarPanel::ShowPicture(*panel->Find("icon")->Get<Image>(), avatar);
    diamonds->SetActive(true);
    co_await YmAnimatorExt::PlayAsync(*_transAnimator, "trans_head_in");
    if (Alive()) co_await TapOn(panel->Get<YmUIButton>());
    if (!Alive()) co_return;

    diamonds->SetActive(false);
    const Task<> flight = YmIconAnimationHelper::ShowDiamondFlyAnimation(diamonds->WorldPosition(), DiamondFliers);
    co_await Until([&] { return flight.Done() || !Alive(); });
    if (Alive()) co_await YmAnimatorExt::PlayAsync(*_transAnimator, "trans_head_out");
    panel->SetActive(false);
}
