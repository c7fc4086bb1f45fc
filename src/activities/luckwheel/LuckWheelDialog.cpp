#include "activities/luckwheel/LuckWheelDialog.h"

#include "activities/luckwheel/LuckWheelProbabilityDialog.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/messages/FloatTips.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"

static const TextId TooFewCoins{9306005}, TooFewDiamonds{9100027};
static constexpr AnimatorId ID_ANI_ROTATE = "Rotate";
static constexpr float FieldAngle = 360.f / WheelRewardConfig::Count, Turns = 9, SpinSeconds = 6;
static constexpr float BulbsHurry = 4;
static constexpr int BarOnTheLeft = 3, TestDraws = 1000;

static LuckWheelDataManager& Wheel() { return LuckWheelDataManager::Instance(); }

Task<> LuckWheelDialog::Show() { co_await Through(co_await YmUIDialogManager::ShowDialog<LuckWheelDialog>()); }

void LuckWheelDialog::Init(Node* node) {
    PopupBase::Init(node);
    WhileOpen(BarHolds::CountCoinsOf(0)); // which it takes and pays
    WhileOpen(BarHolds::HidePlus());
    WhileOpen(YmTimeSystem::Instance().OnSettled().Add([this] { UpdateView(); }));
    _btnProbability->SetActive(YmGameConfigManager::Instance().IsChannelCN());
    m_Test->SetActive(YmGameConfigManager::Instance().CanShowDebugView());
    InitRewardItems();
}

void LuckWheelDialog::InitRewardItems() {
    using enum Enum_WheelRewardConfig_BgType;
    for (auto* field : Wheel().WheelRewardConfigs()) {
        Node& pattern = field->BgType_enum == 黄色   ? *_yellowItemPrefab
                        : field->BgType_enum == 紫色 ? *_purpleItemPrefab
                                                     : *_buffItemPrefab;
        Node* node = Copy(pattern, _rewardContainer);
        node->SetName(std::to_string(field->id));
        node->SetAngle(FieldAngle * float(_itemViews.size()));
        node->SetActive(true);
        _itemViews.emplace_back(node->Get<LuckWheelRewardItemView>())->SetData(*field);
    }
}

void LuckWheelDialog::OnShow() {
    PopupBase::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND | CurrencyType::COIN, false, BarOnTheLeft);
    UpdateView();
}

// ---------------------------------------------------------------- its buttons

// The day passes, the server's time and videos come and go: the buttons say what a tap would do now.
void LuckWheelDialog::OnUpdateDialog(float) {
    if (m_WasFree != Wheel().IsFreeChanceAvailable()) UpdateView();
    UpdateAdButton();
}

void LuckWheelDialog::UpdateView() {
    const Price price = Wheel().GetWheelCost();
    m_WasFree = Wheel().IsFreeChanceAvailable();
    freeText->SetActive(m_WasFree);
    m_Price->SetActive(!m_WasFree);
    iconCoin->SetActive(price.coins > 0);
    iconDiamond->SetActive(price.diamonds > 0);
    textCost->SetText(std::to_string(price.coins + price.diamonds));
    if (auto* bar = CurrencyBar::Instance()) iconCoin->Get<Image>()->SetPicture(bar->GetLatestWorldCoinIcon());

    const auto wait = !m_WasFree && YmTimeSystem::IsNetworkTimeValid() ? Wheel().GetFreeChanceCountDownTime() : 0;
    _freeChanceCountDownNode->SetActive(wait > 0);
    if (wait > 0) m_FreeTimer->Run(wait, [this] { UpdateView(); });
    UpdateAdButton();
    if (PopupEntry* entry = PopupEntry::Serving("LuckyWheel")) entry->RefreshIcon();
}

void LuckWheelDialog::UpdateAdButton() {
    const bool offered = enableAd && Adverts::Offers(VideoPlace::LuckyWheel);
    if (offered == _btnAd->ActiveSelf()) return;
    _btnAd->SetActive(offered);
    if (!offered) return;
    StatisticsManager::Send(StatisticsManager::Event::免费转盘视频按钮曝光数);
    YmRewardAdsManager::ReportButton(VideoPlace::LuckyWheel);
}

void LuckWheelDialog::OnCostBtnClicked() {
    if (!enableAd) return;
    const Price price = Wheel().GetWheelCost();
    if (!Booking::CanPay(price)) return FloatTips::ShowTips(price.coins ? TooFewCoins() : TooFewDiamonds());
    if (auto spin = Wheel().BuySpin()) DoWheelRotation(*spin).Forget();
    UpdateView();
}

void LuckWheelDialog::OnAdsBtnClicked() {
    enableAd = false;
    auto field = std::make_shared<int>();
    auto pay = [field]() -> std::optional<Receipt> {
        StatisticsManager::Send(StatisticsManager::Event::免费转盘视频按钮点击数);
        const auto spin = Wheel().SpinForVideo();
        if (!spin) return std::nullopt;
        *field = spin->field;
        return spin->prize;
    };
    auto turn = [this, field](const Receipt& prize) { DoWheelRotation({*field, prize}).Forget(); };
    WhileOpen(Service<Adverts>::Get()->ShowRewardAds(VideoPlace::LuckyWheel, pay, turn, [this] { enableAd = true; }));
}

void LuckWheelDialog::OnBtnQ() { LuckWheelProbabilityDialog::Show(); }

void LuckWheelDialog::OnTestBtnClicked() {
    for (int draw = 0; draw < TestDraws; ++draw) Wheel().Draw();
}

// ---------------------------------------------------------------- a spin

Task<> LuckWheelDialog::DoWheelRotation(Spin spin) {
    Subscription oldNumbers = BarHolds::Freeze(spin.prize);
    _eventIntercept->SetActive(true);
    auto free = [this] { return !Alive() || (enableAd && !m_Turning); }; // not behind the video, nor into another spin
    if (!free()) co_await Until(free);
    if (!Alive()) co_return;

    m_Turning = true;
    _eventIntercept->SetActive(true);
    for (auto& view : _itemViews) view->RemoveLight();
    _arrowAnimator->SetBool(ID_ANI_ROTATE, true);
    m_Bulbs->SetSpeed(BulbsHurry);
    YmKitchenSoundsManager::Play(Sound::WheelTurns);
    _rewardContainer->SetAngle(std::fmod(_rewardContainer->Angle(), 360.f));
    if (!co_await Tween::Angle(*_rewardContainer, Turns * 360 - FieldAngle * float(spin.field), SpinSeconds, Ease::OutQuart)) co_return;

    _arrowAnimator->SetBool(ID_ANI_ROTATE, false);
    m_Bulbs->SetSpeed(1);
    YmKitchenSoundsManager::Play(Sound::WheelPrize);
    co_await _itemViews[size_t(spin.field)]->ShowLight();
    if (!Alive()) co_return;
    _eventIntercept->SetActive(false);
    Task<> shown = CommonRewardDialog::ShowReward(spin.prize);
    oldNumbers.End(); // the dialog holds them now, until the prize lands
    co_await shown;
    m_Turning = false;
}
