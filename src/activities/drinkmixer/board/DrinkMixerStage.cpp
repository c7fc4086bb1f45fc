#include "activities/drinkmixer/board/DrinkMixerStage.h"

#include "activities/drinkmixer/board/MixerSounds.h"
#include "engine/core/Format.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmGameResManager.h"

static const AssetKey puddle("Assets/Kitchen/Act_DrinkMixer/map/Sprites/drinks/{0}.png", "101,102,103,104,105,106,107");

void DrinkMixerStage::Hold(BottleItem& bottle) {
    Bottle = &bottle;
    m_Riddle->SetActive(false);
    bottle.GetNode()->SetParent(m_BottleContainer);
    bottle.GetNode()->SetPosition(glm::vec2(0));
    bottle.GetNode()->SetScale(BottleScale);
}

void DrinkMixerStage::PlaceBottle(BottleItem& bottle) {
    Hold(bottle);
    m_Correct->SetActive(true);
}

void DrinkMixerStage::PlaceTemporaryBottle(BottleItem& bottle) {
    Hold(bottle);
    bottle.SetTouchedCallback(m_Touched);
}

void DrinkMixerStage::PlaceBottleManual(BottleItem& bottle) {
    PlaceTemporaryBottle(bottle);
    bottle.PlayAnimation("bottle_shake");
}

Ref<BottleItem> DrinkMixerStage::GiveBack() {
    Bottle->SetTouchedCallback({});
    m_Riddle->SetActive(true);
    return std::exchange(Bottle, nullptr);
}

void DrinkMixerStage::PlaceErrorIcon(int color) {
    YmGameResManager::SetSprite(*m_ErrorIcon, *Format(puddle, color));
    ErrorNode().SetActive(true);
    m_Riddle->SetActive(false);
}

Task<> DrinkMixerStage::CheckResult(bool right, float delay) {
    constexpr float BurstsAfter = 0.2f, PuddleGrows = 0.4f; // seconds
    if (Bottle) Bottle->SetTouchedCallback({});
    co_await Seconds(delay);
    if (!Bottle) co_return;
    if (right) {
        if (!m_Correct->ActiveSelf()) m_Sparks->SetActive(true);
        m_Correct->SetActive(true);
        co_await Bottle->PlayAnimation("bottle_correct");
        co_return;
    }
    Bottle->PlayAnimation("bottle_broken");
    co_await Seconds(BurstsAfter);
    if (!Bottle) co_return;
    YmKitchenSoundsManager::Play(MixerSounds::Bursts);
    PlaceErrorIcon(Bottle->Color);
    ErrorNode().SetScale(0.f);
    co_await Tween::Scale(ErrorNode(), 1.f, PuddleGrows, Ease::OutBack);
    if (Bottle) Bottle->GetNode()->Destroy();
}
