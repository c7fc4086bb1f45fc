#pragma once
#include "activities/drinkmixer/board/BottleItem.h"
#include "engine/layout/Image.h"

// One stand of a round: empty, with a bottle, or with the puddle of a wrong one.
class DrinkMixerStage final : public Component, public Bound {
    COMPONENT(DrinkMixerStage)
public:
    static constexpr float BottleScale = 0.8f; // of those on the table

    Ref<BottleItem> Bottle;

    void PlaceBottle(BottleItem& bottle); // it becomes the stage's
    Ref<BottleItem> GiveBack();
    void PlaceErrorIcon(int color);
    void ShowCorrect() { m_Correct->SetActive(true); }
    Task<> ShowResult(bool right, float delay);

    glm::vec2 GetBottlePosition() const { return m_BottleContainer->WorldPosition(); }
    Node* GuideNode() const { return m_GuideNode; }

private:
    Child<Node> m_Riddle{this, "riddle"}, m_Correct{this, "correct"}, m_Sparks{this, "eff_dotdrop"};
    Child<Node> m_BottleContainer{this, "bottleContainer"}, m_GuideNode{this, "guideNode"};
    Child<Image> m_ErrorIcon{this, "error_icon"};
};
