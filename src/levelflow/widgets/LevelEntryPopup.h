#pragma once
#include "level/control/LevelStart.h"
#include "levelflow/boosters/Ym_Com_ItemProp.h"
#include "levelflow/boosters/Ym_Level_VideoBufItemBtn.h"
#include "levelflow/widgets/Ym_Com_PopupBackground.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// What the popups share from which a level is started, before it and after a loss: colours, boosters, Upgrade, the events' tags.
class LevelEntryPopup : public BareDialog {
public:
    LevelStart m_Start; // with its row, but for its boosters
    Child<Node> m_btn_upgrade{this, "Bg/BtnGroup/btn_upgrade"};
    Child<Ym_Com_ItemProp> m_ItemProp{this, "Bg/PropsGroup"};

    void OnStart() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;
    void OnUpdateDialog(float) override { ShowCost(); } // unlimited lives may end meanwhile
    void OnShowUpgrade();

protected:
    Ref<Picture> m_Coin; // what this level pays with
    Child<Popup_LevelTips> m_LevelPopTip{this, "Bg/Tips/props_tip"};
    Child<Node> m_hint_upgrade{this, "Bg/BtnGroup/btn_upgrade/hint_upgrade"};

    explicit LevelEntryPopup(Ym_ActFightDropEntryType kind) : m_Kind(kind) {}
    template <class T> // one that is open takes the new level
    static Task<Ref<T>> ShowOrRefill(std::function<void(T&)> fill, std::string asset = std::string(T::Templates()[0])) {
        Ref<T> open(YmUIDialogManager::GetDialog<T>());
        if (!open || open->Closing()) co_return co_await YmUIDialogManager::ShowDialog<T>(fill, asset);
        fill(*open);
        if (open->GameObject()->ActiveSelf()) open->OnShow(); // else when it comes back
        co_return open;
    }
    virtual Node& PlayButton() = 0;
    void ShowUpgradeButton(bool advised);
    bool LacksUpgrades(const CF2_1& row) const; // that it advises

private:
    Ym_ActFightDropEntryType m_Kind;
    Child<Ym_Com_PopupBackground> m_PopupBackground{this, "Bg/bg_image"};
    Child<Ym_Level_VideoBufItemBtn> m_btn_itemads{this, "Bg/btn_itemads"};
    Child<Ym_Popup_VideoBufItem> m_popup_itemads{this, "popup_itemads"};
    Child<Node> m_ActFightDropContainer{this, "activities"};
    Tap m_OnUpgrade{this, "Bg/BtnGroup/btn_upgrade", &LevelEntryPopup::OnShowUpgrade};
    PressInside m_OnPress{this, "Bg", &LevelEntryPopup::OnInputMask};

    Ym_Level_VideoBufItem& TimeLimitedBoosts() { return *PlayButton().Find("Item")->Get<Ym_Level_VideoBufItem>(); }
    void ShowCost();
    void OnInputMask() { m_LevelPopTip->Hide(); }
};
