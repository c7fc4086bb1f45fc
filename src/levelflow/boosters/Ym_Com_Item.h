#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "level/display/Popup_LevelTips.h"

// A booster's card: locked, empty, in stock or unlimited; chosen or not.
class Ym_Com_Item final : public Component, public Bound {
    COMPONENT(Ym_Com_Item)
public:
    bool LockSelected = false;       // it runs in the level already
    bool m_CanBuyAutoSelect = false; // what is bought here is chosen

    void Init(Enum_CD0_GConfig_data item, Popup_LevelTips& tips, bool inFight, std::function<void()> onUpdate);
    Enum_CD0_GConfig_data Item() const { return m_Item; }
    bool IsUnlock() const;
    bool Selected() const;
    void SetSelected(bool selected);
    void ShowTipAnimation(bool wiggles);
    void OnUpdateUI();
    void OnBtn_Item_Btn();

    void Update() override;
    void OnEnable() override;

private:
    struct Bought {
        glm::vec3 from{0};
        int count = 0;
    };
    Enum_CD0_GConfig_data m_Item{};
    bool m_Selected = false;
    int m_UnlockLevel = 0; // as the map counts
    float m_UpdateTick = 0;
    Bought m_Bought; // flies in when the card is seen again
    std::function<void()> m_OnUpdateItemre;
    Ref<Popup_LevelTips> m_TipsAni;

    Child<Node> m_Item_Bg_Select{this, "normal/props_bg_select"}, m_Unlimited{this, "normal/unlimited"}, m_Item_Lock{this, "normal/lock"};
    Child<Image> m_Item_props_icon{this, "normal/props_icon"};
    Child<Animator> m_IconAnimator{this, "normal/props_icon"};
    Child<Node> m_Item_Btn_Plus{this, "normal/plus"}, m_Item_Bg_Number{this, "normal/num_bg"}, m_Inf{this, "normal/Inf"};
    Child<Node> m_Item_Select_Number{this, "normal/num_select"}, m_eff_halostar{this, "normal/eff_halostar"};
    Child<Text> m_Item_Text_Number{this, "normal/num_bg/Text"}, m_InfTimer{this, "normal/Inf/timer"};
    Child<YmUILangText> m_LockText{this, "normal/lock/level"};
    Tap m_OnCard{this, "normal", &Ym_Com_Item::OnBtn_Item_Btn, {.quick = true}};
    Tap m_OnPlus{this, "normal/plus", &Ym_Com_Item::OnBtn_Item_Btn};

    bool AtHand() const;
    Task<> FindUnlockLevel();
    void ShowTimeLeft();
    Task<> ShowEffect();
    void OnBuyCompleted(glm::vec3 position, int count);
    Task<> StartBuyItemAnimation(Bought bought);
};
