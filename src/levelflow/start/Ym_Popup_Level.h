#pragma once
#include "levelflow/widgets/LevelEntryPopup.h"
#include "levelflow/widgets/Ym_Com_LevelProp.h"
#include "levelflow/widgets/Ym_Com_LevelStar.h"

// Stands between a tap on the map and the level: its stars, its goal, boosters, and Play.
class Ym_Popup_Level final : public LevelEntryPopup {
    DIALOG(Ym_Popup_Level, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_level.prefab")
public:
    Child<Node> m_btn_play{this, "Bg/BtnGroup/btn_play"};

    // None for a level that isn't reached, or has no row. One that is open takes the new level.
    static Task<Ref<Ym_Popup_Level>> Show(const MapLevel& cfg, Ym_FightLevelParams levelParams = {});

    Ym_Popup_Level() : LevelEntryPopup(Ym_ActFightDropEntryType::PopLevel) {}
    void OnStart() override;
    void OnShow() override;
    void OnShowed() override;

    // ---- for tutorials
    void Guide_OnStartFight() { OnStartFight().Forget(); }
    Node* Guide_StarKey2() const { return m_LevelStar->Guide_StarKey2(); }
    Ym_Com_Item* Guide_GetItem(int item) const { return m_ItemProp->GetItem(item); }

private:
    bool m_Starting = false;
    Child<Ym_PopSprites> m_PopSprites{this, "Bg/LimitsGroup"};
    Child<YmUILangText> m_text_level{this, "Bg/title_bg/Text"};
    Child<Node> m_extra_icon{this, "Bg/extra_icon"}, m_diff{this, "Bg/diff"}, m_ActLeftContainer{this, "Bg/ActLeft"};
    Child<Ym_Com_LevelStar> m_LevelStar{this, "Bg/Star"};
    Child<Ym_Com_LevelProp> m_levelProp{this, "Bg/LimitsGroup"};
    Tap m_OnPlay{this, "Bg/BtnGroup/btn_play", &Ym_Popup_Level::OnBtn_Play};
    Tap m_OnClose{this, "Bg/btn_close", &Ym_Popup_Level::OnCloseBtnClicked, {.quick = true}};

    Node& PlayButton() override { return *m_btn_play; }
    void OnUpdateUI();
    LevelStart Chosen() const;
    void OnBtn_Play();
    Task<> OnStartFight();
};
