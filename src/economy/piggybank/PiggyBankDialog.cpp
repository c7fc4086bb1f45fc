/*
 * Shows how full the jar of diamonds is and offers it for sale once the target is reached.
 * UpdateView takes the stored count from PiggyBankManager and derives the picture, discount, tip,
 * buttons and bar from it; it runs when the data arrives and again when the countdown ends. ComeIn
 * marks the stages as displayed after the entrance and may then open the tips.
 */
#include "economy/piggybank/PiggyBankDialog.h"
#include "economy/shop/CurrencyCodeUpdater.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/piggybank/PiggyBankManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/Entrance.h"
#include "ui/dialogs/Turn.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/player/MainSave.h"

namespace {

const TextId StillMissing{9303091}, CanBeOpened{9303092}, NoMoreFits{9303093};
constexpr std::string_view Key_PiggyBank_Last_Progress = "Key_PiggyBank_Last_Progress", KEY_SHOW_Tips = "KEY_SHOW_Tips";
constexpr int Target = PiggyBankManager::GetDiamondPurchaseTarget(), Most = PiggyBankManager::GetMaxDiamondCount();

PiggyBankManager& Jar() { return PiggyBankManager::Instance(); }

// What is saved against a jar that has just reached its target. Chinese counts in whole tenths.
int Discount(int stored) {
    // If the target were 300 with 400 stored, paid would be 0.75: the result is 25, but 30 in
    // Chinese, where 7.5 tenths are cut to 7.
    float paid = float(Target) / float(stored);
    return 100 - (YmLanguageManager::Instance().IsChinese() ? int(paid * 10) * 10 : int(paid * 100));
}

} // namespace

void PiggyBankDialog::OnConfig() {
    PopupBase::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
}

void PiggyBankDialog::OnDataAssigned() {
    UpdateView();
    auto over = [this] {
        // The jar is marked finished first, so that the redraw already sees that state.
        Jar().SetPiggyBankFinished();
        UpdateView();
    };
    auto step = [this](std::int64_t left) { _timeLabel->SetText(YmTimeSystem::TimeSpanFormat(left)); };
    // Fills the label at once, without waiting for the countdown's first step.
    step(Config->GetLeftCountDownTime());
    YmTimeSystem::Instance().OpenCountdown(Config->GetLeftCountDownTime(), over, step, this);
}

Task<> PiggyBankDialog::ComeIn() {
    if (!co_await PlayEntrance(this, *_animator, "pig_in")) co_return;
    if (Jar().GetCurrentStorageDiamond() >= Target) Jar().SetPurchaseableDisplayed(true);
    if (Jar().IsPiggyBankFull()) Jar().SetMaxCapacityDisplayed(true);
    co_await Seconds(0.2f);
    co_await Turn(Turn::Dialogs).Comes(); // a reward that came meanwhile is first
    // The dialog may have been closed during the two waits, so this is checked again before the
    // tips open.
    if (Alive() && !Closing()) PiggyBankTips::ShowTips(true);
}

void PiggyBankDialog::UpdateView() {
    int stored = Jar().GetCurrentStorageDiamond();
    // Each true comparison adds one: 0 for an empty jar, 1 below the target, 2 from the target on,
    // 3 when full. At 0 no stage is shown.
    int filling = (stored > 0) + (stored >= Target) + (stored >= Most);
    for (int stage = 1; stage <= 3; ++stage)
        for (Node* diamonds : {_diamondDecoFront.Get(), _diamondDecoBehind.Get()})
            diamonds->Find(std::to_string(stage))->SetActive(stage == filling);

    _discountNode->SetActive(stored > Target);
    // Discount is called only above the target, where it gives more than a full price would.
    if (stored > Target) _discountText->SetDiscount(float(Discount(stored)));
    _targetTipsText->SetText(stored < Target ? StillMissing(Target - stored) : stored < Most ? CanBeOpened() : NoMoreFits());
    _diamondNumTips->SetActive(stored < Most);
    _fullTips->SetActive(stored >= Most);
    _btnPlay->SetActive(stored < Target);
    _btnBuy->SetActive(stored >= Target);
    CurrencyCodeUpdater::Show(*_priceText, [] { return Jar().GetCurrentPriceString(); });
    UpdateProgress(stored);
}

// The bar grows from where the player saw it last.
void PiggyBankDialog::UpdateProgress(int stored) {
    // The conversion to float comes before the division, which in integers would give 0 until the
    // jar is full. With room for 600, 150 stored make 25.
    float seen = MainSave().ReadFloat(Key_PiggyBank_Last_Progress), percent = float(stored) / Most * 100;
    _progressBar->SetPercent(seen, true);
    if (std::abs(percent - seen) > 0.1f) _progressBar->SetPercent(percent);
    // Saved on each update, so that a second one in the same dialog doesn't replay the growth.
    MainSave().WriteFloat(Key_PiggyBank_Last_Progress, percent);
    _diamondCount->SetText(std::to_string(stored));
    aim_min->SetText(std::to_string(Target));
    aim_max->SetText(std::to_string(Most));
}

void PiggyBankDialog::OnBuyBtnClicked() {
    YmKitchenSoundsManager::Play(Sound::Buy);
    // Without a shop row the button only makes its sound.
    if (RefShopDataConfig) Buy({.id = RefShopDataConfig->id, .page = std::string(ClassName)}).Forget();
}

void PiggyBankDialog::OnTipsBtnClicked() { PiggyBankTips::ShowTips(false); }

bool PiggyBankTips::NeedShowTips() { return MainSave().ReadBool(KEY_SHOW_Tips, true); }

void PiggyBankTips::ShowTips(bool isAutoAction) {
    // Only automatic showings heed the flag. Any showing clears it, so tips opened by the button
    // also end the automatic ones.
    if (isAutoAction && !NeedShowTips()) return;
    MainSave().WriteBool(KEY_SHOW_Tips, false);
    YmUIDialogManager::ShowDialog<PiggyBankTips>().Forget();
}
