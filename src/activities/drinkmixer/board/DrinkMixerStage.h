#pragma once
#include "activities/drinkmixer/board/BottleItem.h"
#include "engine/layout/Image.h"

// One stand of a round: empty, with a bottle, or with the puddle of a wrong one.
class DrinkMixerStage final : public Component, public Bound {
    COMPONENT(DrinkMixerStage)
public:
    static constexpr float BottleScale = 0.8f; // of those on the table

    Ref<BottleItem> Bottle;

    void SetBottleItemTouchedCallback(BottleItem::Touched touched) { m_Touched = std::move(touched); }
    void PlaceBottle(BottleItem& bottle);          // one that was found right
    void PlaceTemporaryBottle(BottleItem& bottle); // one that can be taken back
    void PlaceBottleManual(BottleItem& bottle);    // the same, as it lands
    void PlaceErrorIcon(int color);
    Ref<BottleItem> GiveBack();
    Task<> CheckResult(bool right, float delay);

    glm::vec2 GetBottlePosition() const { return m_BottleContainer->WorldPosition(); }
    Node* GuideNode() const { return m_GuideNode; }
    Node& CorrectNode() const { return *m_Correct; }
    Node& ErrorNode() const { return *m_ErrorIcon->GetNode(); }

private:
    BottleItem::Touched m_Touched;
    Child<Node> m_Riddle{this, "riddle"}, m_Correct{this, "correct"}, m_Sparks{this, "eff_dotdrop"};
    Child<Node> m_BottleContainer{this, "bottleContainer"}, m_GuideNode{this, "guideNode"};
    Child<Image> m_ErrorIcon{this, "error_icon"};

    void Hold(BottleItem& bottle);
};
