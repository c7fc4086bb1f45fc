#pragma once
#include "ui/dialogs/Bound.h"

struct CF1;
class LevelLessons;
class Ym_FightDataManager;

// Introduces the foods that are new in a level. Lessons do it for the first list; without them a circle and a hand wait at
// each food of the second list until it is tapped.
class Ym_FightGuideNewFood final : public Component, public Bound {
    COMPONENT(Ym_FightGuideNewFood)
public:
    void Init(Ym_FightDataManager& level);
    void StartGuides();
    void Update() override;

private:
    using Rows = std::vector<const CF1*>;
    Ym_FightDataManager* m_Level = nullptr;
    bool m_Tapped = false;
    Child<Node> m_Circle{this, "circle"}, m_Htarget{this, "Htarget"};

    Task<> Teach(LevelLessons& lessons, Rows rows);
    Task<> Point(Rows rows);
    bool ShowTip(const CF1& row); // false: it isn't in the kitchen yet
    void ShowAt(Node* place);     // none: nowhere
};
