#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

class Ym_FightDataManager;
struct CF4;

#define SERVE_FLAGS(X) \
    X(WaitServe, 0)  /* still wanted */ \
    X(MarkServe, 1)  /* one is in the air */ \
    X(MarkFinish, 2) /* arrived; its tick shows */ \
    X(ServeFinish, 3)
NAMED_ENUM(Ym_MonoUIFood_ServeFlag, SERVE_FLAGS)

// A dish in an order bubble: its icon, then a tick in its place, then nothing.
class Ym_MonoUIFood final : public Component, public Bound {
    COMPONENT(Ym_MonoUIFood)
public:
    int Id = 0;
    Ym_MonoUIFood_ServeFlag ServeFlag = Ym_MonoUIFood_ServeFlag::WaitServe;

    void Init(Ym_FightDataManager& level, int food);
    Node* Icon() const { return m_Icon.Get(); } // none where the kitchen has no picture of it
    void ShowTick();
    void DebugInfo(const CF4* food); // its price, while the controller's ShowFoodPrice is set

private:
    Ref<Node> m_Icon;
    Child<Node> m_Container{this, "itemcontainer"};
    Child<Animator> m_TickIcon{this, "tick_icon"};
    Child<Text> m_TextPrice{this, "TextPrice", MayMiss};
};

// A part of a dish's icon: shows the look of a food.
class Ym_MonoUIFoodItem final : public Component {
    COMPONENT(Ym_MonoUIFoodItem)
public:
    int Id = 0;
    std::string ex; // a special look
    void Describe(Fields& f) override;
    void Init(const Ym_FightDataManager& level);
};
