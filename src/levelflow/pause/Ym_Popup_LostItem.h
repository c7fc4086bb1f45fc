#pragma once
#include "levelflow/pause/LevelRestart.h"
#include "levelflow/pause/LevelStakes.h"
#include "levelflow/pause/QuitLevel.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/words/YmUILangText.h"

// Warns before a level is given up: of the things at stake, or of an event's progress.
class Ym_Popup_LostItem final : public BareDialog {
    DIALOG(Ym_Popup_LostItem, "Assets/Kitchen/KitchenFight/UI/Prefab/Confirm/popup_Quit_item.prefab")
public:
    static Task<bool> Show(Ym_ActFightConfirmType moment, LevelStakes::Items items); // false without any
    static Task<bool> ShowProgress(std::string warning);                             // an event's template

    void OnShow() override;
    bool OnEscapePressed() override;

private:
    LevelRestart m_Restart{"vadcontinue"};
    Child<YmUILangText> m_level_text{this, "Bg/title/Text"}, m_InDetail{this, "Bg/in/Detail"};
    Child<Node> m_ItemPrefab{this, "Bg/in/Content/Item"}, m_btn_close{this, "Bg/btn_close"};
    Child<Node> m_btn_continue{this, "Bg/buttons/btn_continue"}, m_btn_replay{this, "Bg/buttons/btn_replay"};
    Child<Node> m_btn_continue_ad{this, "Bg/buttons/btn_continue_ad"};
    Tap m_OnContinue{this, {"Bg/btn_close", "Bg/buttons/btn_continue"}, &Ym_Popup_LostItem::OnBtn_btn_continue};
    Tap m_OnReplay{this, "Bg/buttons/btn_replay", &Ym_Popup_LostItem::OnBtn_btn_replay};
    Tap m_OnVideo{this, "Bg/buttons/btn_continue_ad", &Ym_Popup_LostItem::OnBtn_btn_continuead};
    Tap m_OnQuit{this, "Bg/buttons/btn_quit", &Ym_Popup_LostItem::OnBtn_btn_quit};

    static Task<bool> Open(std::string asset, std::function<void(Ym_Popup_LostItem&)> fill);
    void OnBtn_btn_continue() {
        if (!Closing()) OnClosed(); // else Quit was tapped
    }
    void OnBtn_btn_replay() { m_Restart.ForDiamonds(); }
    void OnBtn_btn_continuead() { m_Restart.ForVideo(*this); }
    void OnBtn_btn_quit();
};
