#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

struct Ym_CustomerPosCfg;

// The button of an item that helps customers wait. It shows the stock, a plus when there is none, or that the next use is free.
class Ym_FightRightItem final : public Component, public Bound {
    COMPONENT(Ym_FightRightItem)
public:
    Child<Image> m_itemIcon{this, "props_icon"};

    void Init(int item);
    int Item() const { return m_Item; }
    void SetFreeUse(bool freeuse);
    void Use(bool freeuse); // whatever the stock
    void OnUpdateUI();

private:
    int m_Item = 0;
    bool _FreeUse = false;
    Child<Text> m_num_text{this, "num_text"};
    Child<Node> m_free{this, "free"}, m_num_bg{this, "num_bg"}, m_plus_icon{this, "plus_icon"};
    Tap m_OnUse{this, {"", "props_icon", "plus_icon"}, &Ym_FightRightItem::OnBtn_props_icon};

    Task<> OnBtn_props_icon();
};

// The column of items at the right edge. It and the pause button keep clear of the screen's notch.
class Ym_FightRightItemGroup final : public Component, public Bound {
    COMPONENT(Ym_FightRightItemGroup)
public:
    void Init(Node* btnPause);
    void OnUpdateUI(); // after the stock has changed
    void OnUpdateOrientation(const Ym_CustomerPosCfg& layout);

    Ym_FightRightItem& Item1() { return *m_props1; } // candy
    Ym_FightRightItem& Item2() { return *m_props2; } // small cake
    Ym_FightRightItem& Item3() { return *m_props3; } // magic wand

private:
    static constexpr float EdgeX = 60;

    Ref<Node> m_BtnPause;
    Child<Node> m_Ani{this, "ani"};
    Child<Node> m_props1_ani{this, "ani/props1"}, m_props2_ani{this, "ani/props2"}, m_props3_ani{this, "ani/props3"};
    Child<Ym_FightRightItem> m_props1{this, "ani/props1/props"}, m_props2{this, "ani/props2/props"}, m_props3{this, "ani/props3/props"};
};
