#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/text/TextRenderer.h"
#include "foundation/core/Lists.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "map/world/MapLevelFontManager.h"
#include "ui/dialogs/Bound.h"

// A level in an event's scene: won, the one to play, or ahead. Its node is called like its number; the kit's <scene-level>.
class SceneLevelItem final : public Component, public Bound {
    COMPONENT(SceneLevelItem)
public:
    int Level = 0;
    std::string m_Colour = "green"; // of the one to play
    std::function<void()> m_OnTap;  // on that one

    void UpdateView(int current) {
        m_Current = Level == current;
        _yellowIcon->SetActive(Level < current);
        _grayIcon->SetActive(Level > current);
        _rootAnimator->GetNode()->Find(m_Colour)->SetActive(m_Current);
        _text->m_Text = std::to_string(Level);
        _text->m_Material = MapLevelFontManager::Instance().GetFontMaterial(m_Current ? m_Colour : Level < current ? "yellow" : "gray");
        _touchNode->ResponseTouchEvent = m_Current;
        _rootAnimator->SetBool("Marked", m_Current);
    }

    void SimulatedTouch() { OnItemTouched(); }

    void ClearAnimation() { Animate("levelltem_normal"); }
    void ShowJumpAnimation() { Animate("levelltem_in_jump"); }
    void ShowScaleAnimation() {
        GetNode()->SetActive(true);
        Animate("levelltem_in_scale");
    }

    void Describe(Fields& f) override { f("colour", &m_Colour); }

    void Awake() override {
        Bind(*GetNode());
        Level = ReadNumber(GetNode()->Name()).value_or(0);
        _touchNode->m_TouchedCallback = [this] { OnItemTouched(); };
        _touchNode->ResponseTouchEvent = false;
    }

private:
    Child<MapTouchAbleGameObject> _touchNode{this, "touchNode"};
    Child<Animator> _rootAnimator{this, "touchNode/icon"};
    Child<Node> _yellowIcon{this, "touchNode/icon/yellow"}, _grayIcon{this, "touchNode/icon/gray"};
    Child<TextRenderer> _text{this, "touchNode/icon/number"};
    bool m_Current = false;

    void Animate(std::string_view state) {
        if (!GetNode()->ActiveInTree()) return;
        _rootAnimator->SetBool("Marked", m_Current);
        _rootAnimator->Play(state);
    }

    void OnItemTouched() {
        if (m_OnTap) m_OnTap();
    }
};
