#pragma once
#include "config/kitchen/CF2_1.h"
#include "levelflow/boosters/Ym_Com_Item.h"

#include <array>

// The four boosters that one can take into a level. The first that suits it, and isn't chosen, wiggles.
class Ym_Com_ItemProp final : public Component, public Bound {
    COMPONENT(Ym_Com_ItemProp)
public:
    void Init(Popup_LevelTips& tips, bool inFight); // in a level, those that run are locked in
    void SetCanBuyAutoSelect(bool selects);
    void OnUpdateUI(const CF2_1& row);
    std::vector<int> GetUsingItemList() const; // the chosen ones that don't run yet
    Ym_Com_Item* GetItem(int item) const;      // none for anything but the four

private:
    const CF2_1* m_LevelCfg = nullptr;
    Child<Ym_Com_Item> m_Item1{this, "props1"}, m_Item2{this, "props2"}, m_Item3{this, "props3"}, m_Item4{this, "props4"};
    Child<Node> m_ItemTipGroup{this, "PropsRecomend"};
    Tap m_OnDescribe{this, "btn_describ", &Ym_Com_ItemProp::OnBtn_describ};

    std::array<Ym_Com_Item*, 4> Slots() const { return {m_Item1, m_Item2, m_Item3, m_Item4}; }
    void UpdateTips();
    void OnBtn_describ();
};
