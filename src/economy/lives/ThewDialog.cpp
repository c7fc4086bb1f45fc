#include "economy/lives/ThewDialog.h"

#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/lives/Lives.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardReport.h"
#include "economy/services/Adverts.h"
#include "economy/services/PassScore.h"
#include "economy/services/PlayNext.h"
#include "economy/shop/ProductFamily.h"
#include "engine/draw/Afterimage.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

namespace {

const TextId LivesTitle{9100012}, UnlimitedTitle{9100034}, AllThere{9100013}, NextLifeIn{9302042}, PlayAsYouLike{9302044};

constexpr int Unlimited = -1;
int LivesNow() { return GUserData::Instance().IsIthewInInfinite() ? Unlimited : Lives::Left(); }

// ---- the small pack is sold once a day
constexpr std::string_view ThewPackPurchaseTimeStampKey = "ThewPackPurchaseTimeStampKey",
                           ThewPackPurchaseCountKey = "ThewPackPurchaseCountKey";
constexpr int ThewMaxPurchaseCount = 1;

std::int64_t Midnight() { return YmTimeSystem::GetCurrentDayStartDateTime().ticks / TimeSpan::TicksASecond; }

int SmallPacksToday() {
    constexpr std::int64_t Until1970 = 62'135'596'800; // its seconds count from year 1
    return YmTimeSystem::WasToday(MainSave().ReadLong(ThewPackPurchaseTimeStampKey) - Until1970)
               ? MainSave().ReadInt(ThewPackPurchaseCountKey)
               : 0;
}

void CountSmallPack() {
    YmKVDataBase& save = MainSave();
    save.WriteInt(ThewPackPurchaseCountKey, SmallPacksToday() + 1);
    save.WriteLong(ThewPackPurchaseTimeStampKey, Midnight());
}

struct SmallPack final : ProductFamily {
    bool Sells(const ShopDataConfig& product) const override { return product.product_id_internal == "com.pomelune.livespackage.099"; }
    void OnDelivered(const ShopDataConfig&, bool) override { CountSmallPack(); }
};
const ProductFamily::Alone<SmallPack> smallPack;

} // namespace

void ThewDialog::Show(std::function<void()> playActionCallback) {
    Go([=]() -> Task<> {
        co_await CurrencyBar::Load();
        co_await YmUIDialogManager::ShowDialog<ThewDialog>([&](ThewDialog& dialog) { dialog._playActionCallback = playActionCallback; });
    }).Forget();
}

void ThewDialog::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND | CurrencyType::THEW, false, CurrencyBar::Right);
    UpdateView();
}

void ThewDialog::OnUpdateDialog(float) {
    if (m_HeartFlies) return;
    if (LivesNow() != m_ShownLives) UpdateView();
    _countDownText->SetText(CurrencyBar::getNextThewTimeString());
}

// ---------------------------------------------------------------- what it shows

void ThewDialog::UpdateView() {
    m_ShownLives = LivesNow();
    bool unlimited = m_ShownLives == Unlimited, needed = !unlimited && m_ShownLives < Lives::Most();

    _titleText->OnSetLanCfgId(unlimited ? UnlimitedTitle : LivesTitle);
    _contentText->OnSetLanCfgId(unlimited ? PlayAsYouLike : needed ? NextLifeIn : AllThere);
    _countDownText->GetNode()->SetActive(needed);
    _countDownText->SetText(CurrencyBar::getNextThewTimeString());
    _infinityThewView->SetActive(unlimited);
    _normalThewView->SetActive(!unlimited);
    _thewText->OnSetText(Lives::Left(), Lives::Most());
    _boardGolden->SetActive(PassScore::Runs() && !Service<PassScore>::Get()->IsGoldenTicketPackPurchased());
    UpdateButtons(needed);
    UpdatePacks(needed);
}

void ThewDialog::UpdateButtons(bool needed) {
    bool video = needed && Adverts::Offers(VideoPlace::Life);
    _playBtn->SetActive(!needed && (_playActionCallback || Service<PlayNext>::Get()));
    _normalBuyContainer->SetActive(needed && !video);
    _adBtnContainer->SetActive(video);
    for (Text* price : {_numOfDiamond.Get(), _numOfDiamond_ad.Get()})
        price->SetText(std::to_string((Lives::Most() - Lives::Left()) * DiamondPerOneThew));
    if (!video) return;
    if (std::exchange(trackAdsExposureEvent, false)) StatisticsManager::Send(StatisticsManager::Event::体力恢复视频曝光总次数);
    YmRewardAdsManager::ReportButton(VideoPlace::Life);
}

void ThewDialog::UpdatePacks(bool needed) {
    int offered = 0;
    for (ThewPackItem* card : {lowPack.Get(), highPack.Get()}) {
        bool sold = (card != lowPack || SmallPacksToday() < ThewMaxPurchaseCount) && card->UpdateView();
        card->GetNode()->SetActive(sold);
        card->OnItemClickCallback = [this, card] { OnPackBuyClicked(*card).Forget(); };
        offered += sold;
    }
    Afterimage::SetActive(*_thewPackContainer, needed && offered);
    _scrollRect->SetEnabled(offered > 1);
    _scrollPage->Init();
    _scrollPage->m_Indicator->SetActive(offered > 1);
}

// ---------------------------------------------------------------- more lives

Task<> ThewDialog::OnBuyBtnClicked() {
    int missing = Lives::Most() - Lives::Left(), price = missing * DiamondPerOneThew;
    if (missing < 1) co_return;
    auto receipt = Booking::Buy("lives", {.diamonds = price}, {.lives = missing}, [] {
        GUserData::Instance().ClearTempThewCostValue();
        GUserData::Instance().SetFullIthew();
        StatisticsManager::Instance().IncreaseEventCount(StatisticsCountEventType::使用钻石购买体力次数, 1);
    });
    if (!receipt) {
        Store::OfferDiamonds();
        co_return;
    }
    ReportPrice(Enum_ZraProConfig_ResSourceUse::购买体力消耗, {.diamonds = price});
    YmKitchenSoundsManager::Play(Sound::SpendDiamonds);

    TouchBlock block;
    co_await FlyHeart(*receipt);
}

void ThewDialog::OnAdsBtnClicked() {
    auto* adverts = Service<Adverts>::Get();
    if (!adverts) return;
    auto pay = []() -> std::optional<Receipt> {
        if (Lives::Left() >= Lives::Most()) return std::nullopt; // by the clock, meanwhile
        StatisticsManager::Send(StatisticsManager::Event::体力恢复视频点击总次数);
        return Booking::Give("life video", {.lives = 1});
    };
    WhileOpen(adverts->ShowRewardAds(VideoPlace::Life, pay, [this](const Receipt& receipt) {
        trackAdsExposureEvent = true;
        FlyHeart(receipt).Forget();
        UpdateView();
    }));
}

Task<> ThewDialog::FlyHeart(Receipt receipt) {
    Subscription oldNumber = BarHolds::Freeze(receipt);
    m_HeartFlies = true;
    co_await YmIconAnimationHelper::ShowPropsFlyAnimation(m_Heart->m_Picture.Get(), m_Heart->GetNode()->WorldPosition(), true);
    m_HeartFlies = false;
}

Task<> ThewDialog::OnPackBuyClicked(ThewPackItem& card) {
    const auto receipt = co_await Service<Store>::Get()->Buy({.id = card.m_Product, .page = std::string(ClassName)}, this);
    if (!receipt) co_return;
    if (&card == lowPack) OnClose();
    co_await CommonRewardDialog::ShowReward(*receipt, {.autoCollection = true});
}

void ThewDialog::OnGoldenBoardClicked() {
    if (auto* pass = Service<PassScore>::Get()) pass->ShowMainPack("体力弹窗");
}

void ThewDialog::OnPlayBtnClicked() {
    if (_playActionCallback) {
        OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
        return OnClose(_playActionCallback);
    }
    OnClose();
    if (auto* scene = Service<PlayNext>::Get()) scene->GoToNextLevel(ClassName);
}
