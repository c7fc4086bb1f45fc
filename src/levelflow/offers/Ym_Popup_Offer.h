#pragma once
#include "level/control/LevelFlow.h"
#include "level/display/Ym_PopSprites.h"
#include "levelflow/offers/Ym_FightLeftPanel.h"
#include "levelflow/pause/LevelRestart.h"
#include "levelflow/widgets/Ym_Com_LevelProp.h"
#include "ui/dialogs/YmUIDialog.h"

// A level that is nearly lost goes on for an item, for diamonds or for a video. Who closes it is first warned of what is at stake.
class Ym_Popup_Offer final : public YmUIDialog {
    DIALOG(Ym_Popup_Offer, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_Condition.prefab",
           "Assets/Kitchen/KitchenFight/UI/Prefab/Confirm/popup_End_Guest.prefab",
           "Assets/Kitchen/KitchenFight/UI/Prefab/Confirm/popup_End_Time.prefab")
public:
    enum class Cause { Angry, Burnt, Binned, Customers, Time };
    struct Row;

    Child<Node> m_ItemIconObject{this, "Bg/content/icon"}, m_BtnUseCenter{this, "Bg/buttons/btn_use"};

    static LevelAnswer Show(Cause cause); // ends when it is gone, however that came

    void OnStart() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;
    void OnUpdateDialog(float dt) override;
    bool OnEscapePressed() override;

    // ---- also for tutorials
    void SetItemFreeUse();
    void OnBtn_btn_use(); // free, from the stock, or else for diamonds

private:
    const Row* m_Row = nullptr;
    std::optional<LevelContinue> m_Paid;
    float m_CloseDelay = 0; // seconds from then on
    int m_ShownStock = 0;
    bool m_FreeUse = false, m_FlagConfirm = false;
    float m_AniTime = 0; // of the warning's pulse
    std::optional<LevelVideo> m_Video;
    std::optional<LevelRestart> m_Restart;

    Ref<Picture> m_Coin; // what this level pays with
    Child<Ym_PopSprites> m_Assets{this, ""};
    Child<Ym_Com_LevelProp_Lose> m_Goal{this, "Bg/content/goal"};
    Child<Node> m_PopupBg{this, "Bg"}, m_Content{this, "Bg/content"}, m_ActConfirm{this, "Bg/confirm"};
    Child<Image> m_CauseIcon{this, "Bg/content/cause"};
    Child<YmUILangText> m_CauseText{this, "Bg/content/why"}, m_content_text{this, "Bg/confirm/content_text"};
    Child<Node> m_ItemNumberObject{this, "Bg/content/icon/num"}, m_FreeUseIconObject{this, "Bg/content/icon/free"};
    Child<Text> m_ItemNumber{this, "Bg/content/icon/num/Text"}, m_TextPrice{this, "Bg/buttons/btn_cost/Text"};
    Child<YmUILangText> m_ActDetail{this, "Bg/confirm/bg/Detail"};
    Child<Node> m_ItemPrefab{this, "Bg/confirm/bg/Content/Item"}, m_ActProgress{this, "Bg/confirm/bg/Progress"};
    Child<Node> m_btn_cost{this, "Bg/buttons/btn_cost"}, m_btn_ad{this, "Bg/buttons/btn_ad"};
    Child<Node> m_btn_ad_restart{this, "Bg/buttons/btn_ad_restart"}, m_btn_replay{this, "Bg/buttons/btn_replay"};
    Child<Ym_FightLeftPanel> m_LeftPanel{this, "Bg/LeftPanel"};
    Tap m_OnUse{this, {"Bg/buttons/btn_use", "Bg/buttons/btn_cost"}, &Ym_Popup_Offer::OnBtn_btn_use};
    Tap m_OnVideo{this, "Bg/buttons/btn_ad", &Ym_Popup_Offer::OnBtn_btn_ad};
    Tap m_OnRestartVideo{this, "Bg/buttons/btn_ad_restart", &Ym_Popup_Offer::OnBtn_btn_ad_restart};
    Tap m_OnReplay{this, "Bg/buttons/btn_replay", &Ym_Popup_Offer::OnBtn_btn_replay};
    Tap m_OnClose{this, "Bg/btn_close", &Ym_Popup_Offer::OnBtn_Close};

    bool Decided() const { return m_Paid || Closing(); }
    bool Pulses() const;
    int GetPrice() const;
    void OnUpdateUI();
    bool TakeItem();
    void GoOn(LevelContinue paid, float delay = 0);
    void OnUseItemRetry();
    void OnBtn_btn_ad();
    void OnBtn_btn_ad_restart();
    void OnBtn_btn_replay();
    void OnBtn_Close();
    bool ShowStakes();
    Task<> ShowProgress(std::string panel);
};
