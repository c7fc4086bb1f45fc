#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/TextRenderer.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

struct MapLevel;

// A level on the road: its number, its stars, its key and its mark. Its node is called like its number.
class MapLevelItem final : public Component, public Bound {
    COMPONENT(MapLevelItem)
public:
    Child<Node> KeyIcon{this, "key"};

    const MapLevel* LevelConfig() const { return _levelConfig; }
    void SetLevelConfig(const MapLevel& level);
    void UpdateView();

    void SetIsBlueLevel(bool blue); // it swells and glows, and looks blue only while its event runs
    void SetIsPinkLevel(bool pink);
    void SetIsFlagLevel(bool flag) { _flagIcon->SetActive(flag); }

    void ClearAnimation() { Animate("levelltem_normal"); }
    void ShowJumpAnimation() { Animate("levelltem_in_jump"); }
    void ShowScaleAnimation() { Animate("levelltem_in_scale"); }

    void SimulatedTouch() { OnItemTouched(); }
    static void OpenPopup(const MapLevel& level); // the one before the level

    void Awake() override;

private:
    const MapLevel* _levelConfig = nullptr;
    bool m_Blue = false, m_Pink = false;

    Child<MapTouchAbleGameObject> _touchNode{this, "touchNode"};
    Child<Animator> _rootAnimator{this, "touchNode/icon"};
    Child<Node> _pinkIcon{this, "touchNode/icon/pink"}, _blueIcon{this, "touchNode/icon/blue"};
    Child<Node> _normalIcon{this, "touchNode/icon/normal"}, _grayIcon{this, "touchNode/icon/gray"};
    Child<TextRenderer> _text{this, "touchNode/icon/number"};
    Child<Node> _oneStar{this, "stars/level_1"}, _twoStar{this, "stars/level_2"}, _threeStar{this, "stars/level_3"};
    Child<Node> _flagIcon{this, "activity_flag"};

    void Animate(std::string_view state);
    void OnItemTouched();
};

// A label of a level lies on the map's layer.
class MapLevelLabel : public Component {
    COMPONENT(MapLevelLabel)
public:
    void Awake() override { GetNode()->SetLayer(Layer::Map); }
};
