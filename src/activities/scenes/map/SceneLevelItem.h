#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/TextRenderer.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

// A level in an event's scene: won, the one to play, or ahead. Its node is called like its number; the kit's <scene-level>.
class SceneLevelItem final : public Component, public Bound {
    COMPONENT(SceneLevelItem)
public:
    int Level = 0;
    std::string m_Colour = "green"; // of the one to play
    std::function<void()> m_OnTap;  // on that one

    void UpdateView(int current);
    void SimulatedTouch() { OnItemTouched(); }

    void ClearAnimation() { Animate("levelltem_normal"); }
    void ShowJumpAnimation() { Animate("levelltem_in_jump"); }
    void ShowScaleAnimation() {
        GetNode()->SetActive(true);
        Animate("levelltem_in_scale");
    }

    void Describe(Fields& f) override;
    void Awake() override;

private:
    Child<MapTouchAbleGameObject> _touchNode{this, "touchNode"};
    Child<Animator> _rootAnimator{this, "touchNode/icon"};
    Child<Node> _yellowIcon{this, "touchNode/icon/yellow"}, _grayIcon{this, "touchNode/icon/gray"};
    Child<TextRenderer> _text{this, "touchNode/icon/number"};
    bool m_Current = false;

    void Animate(std::string_view state);
    void OnItemTouched();
};
