#pragma once
#include "engine/text/Text.h"
#include "level/rules/Ym_FightActData.h"
#include "ui/dialogs/Bound.h"

class Ym_FightDataManager;

// What one activity has collected in this level.
class Ym_FightTopActBarItem final : public Component, public Bound {
    COMPONENT(Ym_FightTopActBarItem)
public:
    YmEnum_ActCollectType CountType{};
    void Init(const Ym_FightActData& data);
    void ShowCount(int count, const Node* icon); // once the icon has flown here; at once without one

private:
    Child<Text> m_text{this, "text"};
    Child<Node> m_GMNode{this, "GMNode", MayMiss};
};

// The activities' counters beside the goal. Hidden when none collects here.
class Ym_FightTopActBar final : public Component {
    COMPONENT(Ym_FightTopActBar)
public:
    Task<> Init(Ym_FightDataManager& level);
    void ShowCount(YmEnum_ActCollectType type, int count, const Node* icon);

private:
    std::vector<Ref<Ym_FightTopActBarItem>> m_Items;
};
