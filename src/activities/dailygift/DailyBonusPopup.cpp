#include "activities/dailygift/DailyBonusPopup.h"

#include "activities/dailygift/DailyBonusSave.h"
#include "activities/dailygift/DailyRewardDialog.h"
#include "activities/frame/rewards/RewardCells.h"
#include "engine/core/Log.h"
#include "engine/layout/CanvasGroup.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/messages/MessageTips.h"
#include "ui/ScreenLessons.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

static const TextId Today{9100062}, DayNumber{9100063}, NoConnection{9100094}, DateUnknown{9120015}, Ok{9100004};
static constexpr AnimatorId ID_ANIMATION = "animation";
static constexpr int FirstGiftLesson = 440;
static constexpr float Faded = 0.45f;

void DailyBonusPopup::Init(Node* node) {
    PopupBase::Init(node);
    invokeDismissDelegate = false;
    _currentDayIndex = DailyBonusSave::CurrentDay();
    m_Close->SetActive(false);
    UpdateView();
}

void DailyBonusPopup::UpdateView() {
    using enum RewardObject::Kind;
    for (int day = 1; day <= DailyBonusSave::Days; ++day) {
        Node& card = Day(day);
        card.Find("face/text")->Get<Text>()->SetText(day == _currentDayIndex ? Today() : DayNumber(day));
        card.Find("face/light")->SetActive(day == _currentDayIndex);
        RewardCells::Lay(*m_CellPattern, *card.Find("face/gifts"), DailyBonusSave::GiftOf(day), {Diamonds, Items});
        if (day < _currentDayIndex) ShowCollected(day);
    }
    YmUIButton::BindEventTouched(Day(_currentDayIndex), WhileAlive(*this, [this] { OnGetBtnClicked(); }));
}

void DailyBonusPopup::ShowCollected(int day) {
    Node& face = *Day(day).Find("face");
    face.Find("light")->SetActive(false);
    face.Find("get")->SetActive(true);
    face.Find("tick")->SetActive(true);
    face.Find("gifts")->Get<CanvasGroup>()->m_Alpha = Faded;
}

void DailyBonusPopup::OnShowed() {
    PopupBase::OnShowed();
    Day(_currentDayIndex).Find("face")->Get<Animator>()->SetTrigger(ID_ANIMATION);
    if (!DailyBonusSave::GetLastGetAwardTimestamp() && !m_Close->ActiveSelf()) Teach().Forget(); // not to who has taken one, also just now
}

Task<> DailyBonusPopup::Teach() {
    if (co_await ScreenLessons::Teach(FirstGiftLesson, {&Day(1)}) && Alive()) OnGetBtnClicked();
}

void DailyBonusPopup::OnGetBtnClicked() {
    if (m_Collected) return;
    auto receipt = DailyBonusSave::Collect(Config);
    m_Collected = receipt.has_value();
    m_Close->SetActive(!receipt);
    if (receipt) LeadsTo(ShowCollectionAnimation(*receipt));
    else if (!YmTimeSystem::IsNetworkTimeValid()) CharacterMessageTips::ShowMessage(NoConnection, DateUnknown, Ok, 0);
}

Task<> DailyBonusPopup::ShowCollectionAnimation(Receipt receipt) {
    const glm::vec3 card = Day(_currentDayIndex).Find("face/gifts")->WorldPosition();
    _btnGet->SetEnable(false);
    YmKitchenSoundsManager::Play(Sound::CheckIn);
    ShowCollected(_currentDayIndex);
    _openAnimator->GetNode()->SetWorldPosition(card);
    Log::Info("ShowCollectionAnimation----->({}, {})", card.x, card.y);
    co_await YmAnimatorExt::PlayAsync(*_openAnimator, "light_flash");
    if (!Alive()) co_return;
    OnClose();
    co_await DailyRewardDialog::ShowReward(receipt, card);
}
