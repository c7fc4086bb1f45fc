#pragma once
#include "ui/dialogs/Bound.h"

class Ym_FightDataManager;

// What an activity shows beside an order: what a quick service brings.
class Ym_FightOrderActIcon : public Component {
    COMPONENT(Ym_FightOrderActIcon)
public:
    virtual void Init() {}
    virtual void OnUpdatePatience(float, float) {}
    virtual void OnComplete() {}
    virtual const Node* Icon() const { return nullptr; } // what flies to the activity's counter
};

// Its place on a bubble. Empty while no activity collects at orders.
class Ym_FightOrderActIconContainer final : public Component, public Bound {
    COMPONENT(Ym_FightOrderActIconContainer)
public:
    Ref<Ym_FightOrderActIcon> m_ActionIcon;

    void Init(const Ym_FightDataManager& level);
    void OnUpdatePatience(float patience, float percent) {
        if (m_ActionIcon) m_ActionIcon->OnUpdatePatience(patience, percent);
    }
    const Node* Icon() const { return m_ActionIcon ? m_ActionIcon->Icon() : nullptr; }
    void OnComplete() {
        if (m_ActionIcon) m_ActionIcon->OnComplete();
        GetNode()->SetActive(false);
    }

private:
    Child<Node> m_ActIconP1{this, "ActIconP1"};
    Task<> Load(std::string key);
};
