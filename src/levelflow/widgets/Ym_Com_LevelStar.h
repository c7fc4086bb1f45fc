#pragma once
#include "ui/dialogs/Bound.h"

struct MapLevelConfig;

// A level's three stars: those that are won, and the keys or diamonds that the others give.
class Ym_Com_LevelStar final : public Component, public Bound {
    COMPONENT(Ym_Com_LevelStar)
public:
    void OnUpdateUI(int grade, const MapLevelConfig& mapLevel); // the grade that is played next
    Node* Guide_StarKey2() const { return m_Star_Key_2; }

private:
    Child<Node> m_Star_bg{this, "bg"}, m_Star_bg1{this, "bg1"}; // the bar between them, and its filled part
    Child<Node> m_Star_1{this, "star1"}, m_Star_2{this, "star2"}, m_Star_3{this, "star3"}, m_Star_Key_2{this, "star2/key"};
};
