#include "levelflow/results/Ym_Popup_Win.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/booking/Booking.h"
#include "engine/draw/Afterimage.h"
#include "level/control/Ym_FightManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

constexpr CurrencyType Paid = CurrencyType::COIN | CurrencyType::DIAMOND;
constexpr int ComboSteps = 20, DoubleSteps = 30;
constexpr float FirstStar = 0.1f, StarsApart = 0.25f, StarFalls = 0.26f; // seconds

Task<Ref<Ym_Popup_Win>> Ym_Popup_Win::Show(LevelWin win) {
    YmKitchenSoundsManager::StopMusic();
    Subscription oldNumbers = BarHolds::Freeze(Paid, win.before);
    co_return co_await YmUIDialogManager::ShowDialog<Ym_Popup_Win>([&](Ym_Popup_Win& popup) {
        popup.m_Win = win;
        popup.m_PaidCoins = win.Coins();
        popup.Own(std::move(oldNumbers));
        popup.Own(BarHolds::HidePlus());
    });
}

void Ym_Popup_Win::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsClose = YmUIDialogOptionsClose::关闭时关闭所有弹窗;
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
    m_ClosedCurrencyBarEvent = false;
}

Task<> Ym_Popup_Win::OnLoadRes(bool resume) {
    if (resume) co_return;
    m_AwardItems = co_await Ym_Popup_Win_Award::Create(m_Win.awards, m_AwardPrafab.Get());
}

void Ym_Popup_Win::OnShow() {
    BareDialog::OnShow();
    if (m_loaded) return;
    YmKitchenSoundsManager::Play(Sound::WinPopup);
    m_Stars->SetActive(m_Win.stars > 0);
    ShowCoins(m_Win.basicCoins);
}

void Ym_Popup_Win::OnShowed() {
    YmUIDialog::OnShowed();
    if (auto* bar = CurrencyBar::Instance()) bar->Show(Paid, true, CurrencyBar::Right);
    if (!std::exchange(m_loaded, true)) OnPlayAnimation().Forget();
}

// ---------------------------------------------------------------- the show

// Jar, cells and stars come side by side, and the buttons as the last star lands: the panel never stands empty.
Task<> Ym_Popup_Win::OnPlayAnimation() {
    m_win_pig->CheckAndPlayPiggyBank(m_Win.jar).Forget();
    m_ElementAnimator->Play("popup_win_1");
    Task<> cells = Ym_Popup_Win_Award::ShowAwardAnimation(m_AwardItems);
    for (int star = 1; star <= m_Win.stars; ++star) {
        co_await Seconds(star == 1 ? FirstStar : StarsApart);
        if (!Alive()) co_return;
        StampStar(star);
    }
    if (auto* activities = Service<LevelActivities>::Get())
        Safely(*this, [&] {
            activities->ShowTags(*m_ActFightDropContainer, Ym_ActFightDropEntryType::Win, Ym_FightManager::Instance().Current());
        });
    PlayComboItemAnimationAsync().Forget();
    co_await Seconds(StarFalls);
    co_await cells;
    if (!Alive()) co_return;
    m_Video.ShowButton(*m_BtnAdDouble, !m_Win.doubled && m_Video.Available());
    m_ButtonGroup->SetActive(true);
}

void Ym_Popup_Win::StampStar(int star) {
    m_Stars->Find(fmt::format("{}/lit", star))->SetActive(true);
    YmKitchenSoundsManager::PlayDelay(Sound::GoalLands, StarFalls);
}

Task<> Ym_Popup_Win::PlayComboItemAnimationAsync() {
    if (m_Win.comboCoins > 0) co_await PlayComboAnimation();
    if (m_Win.doubled) co_await PlayDoubleCoinAnimation();
    m_CountsOver.Set();
}

Task<> Ym_Popup_Win::PlayComboAnimation() {
    m_ComboText->SetText(fmt::format("+{}", m_Win.comboCoins));
    co_await YmAnimatorExt::PlayAsync(*m_ComboAnimator, "combo_AddCoin_in");
    if (!Counts()) co_return;
    if (auto* lessons = Service<LevelLessons>::Get(); lessons && lessons->CheckCombo(*this, m_LessonOver)) co_await m_LessonOver;
    if (!Counts()) co_return;
    m_ElementAnimator->Play("popup_win_coin");
    co_await CountUp(m_Win.comboCoins, ComboSteps, m_ComboText);
    if (m_ComboObject) m_ComboObject->SetActive(false);
}

Task<> Ym_Popup_Win::PlayDoubleCoinAnimation() {
    if (!Counts()) co_return;
    if (m_CurrentShowCoin > 0) YmKitchenSoundsManager::Play(Sound::CoinsSum);
    m_DoubleLands->EventDelegate = [this] { m_ElementAnimator->Play("popup_win_coin"); };
    co_await YmAnimatorExt::PlayAsync(*m_DoubleCoinAnimator, "Double_in");
    if (Counts()) co_await YmAnimatorExt::PlayAsync(*m_DoubleCoinAnimator, "Double_out");
    co_await CountUp(m_CurrentShowCoin, DoubleSteps, nullptr);
    m_DoubleCoinAnimator->GetNode()->SetActive(false);
}

// `left` shows what is still to come.
Task<> Ym_Popup_Win::CountUp(int amount, int steps, Text* left) {
    const int step = std::max(1, amount / steps);
    for (int done = 0; amount > 0 && Counts(); ++done) {
        int more = std::min(step, amount);
        amount -= more;
        ShowCoins(m_CurrentShowCoin + more);
        if (left) left->SetText(fmt::format("+{}", amount));
        if (done % 3 == 0) {
            YmKitchenSoundsManager::Play(Sound::CountUp);
            YmBaseSDKManager::Instance().triggerVibrator(YmBaseSDKManager::VibratorLevel::Medium);
        }
        co_await Milliseconds(1);
    }
    co_await Milliseconds(50);
}

void Ym_Popup_Win::ShowCoins(int coins) {
    m_CurrentShowCoin = coins;
    m_CoinText->SetText(std::to_string(coins));
}

// ---------------------------------------------------------------- its buttons

void Ym_Popup_Win::OnBtn_btn_ad() {
    if (m_BtnContinueDoing) return;
    const Reward again{.coins = m_Win.Coins(), .world = m_Win.before.world};
    ZRAParam record;
    record.ParseParamFight();
    record.AddParam("res_source", "get_vad").AddParam("res_type", "coin").AddParam("coin_world", again.world).AddParam("coin", again.coins);
    record.AddParam("event_page", "vaddouble");
    auto pay = [=]() -> std::optional<Receipt> {
        if (again.Empty()) return std::nullopt;
        auto receipt = Booking::Give("level won, video", again);
        if (receipt) ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(record);
        return receipt;
    };
    m_Video.Play(*this, [this](const Receipt& paid) { OnAdsRewarded(paid.given.coins).Forget(); }, pay);
}

// Paid at once; only its count waits for the others.
Task<> Ym_Popup_Win::OnAdsRewarded(int coins) {
    m_BtnAdDouble->SetActive(false);
    m_PaidCoins += coins;
    co_await m_CountsOver;
    co_await PlayDoubleCoinAnimation();
}

Task<> Ym_Popup_Win::OnBtn_Continue() {
    if (std::exchange(m_BtnContinueDoing, true)) co_return;
    m_LessonOver.Set();
    m_win_pig->OnPiggyOut();
    for (Node* node : {m_ComboObject.Get(), m_DoubleCoinAnimator->GetNode(), m_ButtonGroup.Get()}) Afterimage::SetActive(*node, false);
    Adverts::Interstitial().Forget();
    for (auto& cell : m_AwardItems) {
        Afterimage::SetActive(*cell->GetNode()->Find("ani"), false);
        if (cell->ShowRewardType() == Ym_RewardType::钻石)
            m_Flights->Fly(CurrencyType::DIAMOND, cell->Icon(), cell->RewardCount, m_Win.before.diamonds).Forget();
    }
    m_coin->SetActive(false);
    m_CoinText->GetNode()->SetActive(false);
    Ym_FightManager& controller = Ym_FightManager::Instance();
    auto leave = controller.WhileRunning([&controller] { controller.OnQuitFight(Ym_FightResultState::Win); }); // which closes it
    co_await m_Flights->Fly(CurrencyType::COIN, *m_CoinIcon->GetNode(), m_PaidCoins, m_Win.before.coins);
    leave();
}
