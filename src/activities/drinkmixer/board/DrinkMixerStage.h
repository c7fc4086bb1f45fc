#pragma once
#include "activities/drinkmixer/board/BottleItem.h"
#include "activities/drinkmixer/board/MixerSounds.h"
#include "engine/core/Format.h"
#include "engine/layout/Image.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmGameResManager.h"

// One stand of a round: empty, with a bottle, or with the puddle of a wrong one.
class DrinkMixerStage final : public Component, public Bound {
    COMPONENT(DrinkMixerStage)
public:
    static constexpr float BottleScale = 0.8f; // of those on the table

    Ref<BottleItem> Bottle;

    void SetBottleItemTouchedCallback(BottleItem::Touched touched) { m_Touched = std::move(touched); }
    void PlaceBottle(BottleItem& bottle) { // one that was found right
        Hold(bottle);
        m_Correct->SetActive(true);
    }
    void PlaceTemporaryBottle(BottleItem& bottle) { // one that can be taken back
        Hold(bottle);
        bottle.SetTouchedCallback(m_Touched);
    }
    void PlaceBottleManual(BottleItem& bottle) { // the same, as it lands
        PlaceTemporaryBottle(bottle);
        bottle.PlayAnimation("bottle_shake");
    }

    void PlaceErrorIcon(int color) {
        YmGameResManager::SetSprite(*m_ErrorIcon, *Format(puddle, color));
        ErrorNode().SetActive(true);
        m_Riddle->SetActive(false);
    }

    Ref<BottleItem> GiveBack() {
        Bottle->SetTouchedCallback({});
        m_Riddle->SetActive(true);
        return std::exchange(Bottle, nullptr);
    }

    Task<> CheckResult(bool right, float delay) {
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

    glm::vec2 GetBottlePosition() const { return m_BottleContainer->WorldPosition(); }
    Node* GuideNode() const { return m_GuideNode; }
    Node& CorrectNode() const { return *m_Correct; }
    Node& ErrorNode() const { return *m_ErrorIcon->GetNode(); }

private:
    static inline const AssetKey puddle{"Assets/Kitchen/Act_DrinkMixer/map/Sprites/drinks/{0}.png", "101,102,103,104,105,106,107"};

    BottleItem::Touched m_Touched;
    Child<Node> m_Riddle{this, "riddle"}, m_Correct{this, "correct"}, m_Sparks{this, "eff_dotdrop"};
    Child<Node> m_BottleContainer{this, "bottleContainer"}, m_GuideNode{this, "guideNode"};
    Child<Image> m_ErrorIcon{this, "error_icon"};

    void Hold(BottleItem& bottle) {
        Bottle = &bottle;
        m_Riddle->SetActive(false);
        bottle.GetNode()->SetParent(m_BottleContainer);
        bottle.GetNode()->SetPosition(glm::vec2(0));
        bottle.GetNode()->SetScale(BottleScale);
    }
};
