#pragma once
#include "ui/dialogs/Bound.h"

class Ym_FightDataManager;

// A booster's place in the bar.
class Ym_FightTopItemBuf final : public Component, public Bound {
    COMPONENT(Ym_FightTopItemBuf)
public:
    void Init(Ym_FightDataManager& level, int item, Node* shown);
    int Item() const { return m_ItemId; } // the plain booster
    void Show(int index, int useCount);   // its icon appears in the middle of the screen as one of so many, and flies here
    void OnShowItem();                    // lights up, marked as what it is: for good, or for some seconds
    void OnUpdate();

private:
    static constexpr float Step = 70; // from one to the next

    Ym_FightDataManager* m_Level = nullptr;
    int m_ItemId = 0;
    float m_BufItemTimeMaxSeconds = 0, m_MaxWidth = 0;
    Ref<Node> m_Shown; // the large icon that copies are made of

    Child<Node> m_light{this, "ani/light"}, m_icon{this, "ani/icon"}, m_unlimited{this, "ani/unlimited"};
    Child<Node> m_TimeLimit{this, "ani/TimeLimit"}, m_TimeLimitRect{this, "ani/TimeLimit/Slider/Mask"};

    Task<> FlyIn(int index, int useCount);
};

// The boosters in force.
class Ym_FightTopItemBufBar final : public Component, public Bound {
    COMPONENT(Ym_FightTopItemBufBar)
public:
    void Init(Ym_FightDataManager& level, Node& shown);   // whose children are the large icons
    int ShowItemUse();                                    // those of the level's start; gives their number
    void OnFightUsingItem(const std::vector<int>& items); // those of a continue
    void OnUpdateUI();

private:
    Ym_FightDataManager* m_Level = nullptr;
    Child<Ym_FightTopItemBuf> m_ItemBuf1{this, "icon1"}, m_ItemBuf2{this, "icon2"}, m_ItemBuf3{this, "icon3"}, m_ItemBuf4{this, "icon4"};

    std::array<Ym_FightTopItemBuf*, 4> Slots() const { return {m_ItemBuf1, m_ItemBuf2, m_ItemBuf3, m_ItemBuf4}; }
};
