#pragma once
#include "levelflow/widgets/LevelEntryPopup.h"
#include "levelflow/widgets/Ym_Com_LevelProp.h"

// After a loss: how far it came, boosters for another try, and Retry.
class Ym_Popup_Lose : public LevelEntryPopup {
    DIALOG(Ym_Popup_Lose, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_lose.prefab")
public:
    static Task<Ref<Ym_Popup_Lose>> Show(); // for the level that has just ended

    Ym_Popup_Lose() : LevelEntryPopup(Ym_ActFightDropEntryType::Lose) {}
    void OnShow() override;
    void OnShowed() override;
    bool OnEscapePressed() override;

protected:
    void TakeLostLevel();
    virtual bool Teaches() const { return m_Start.params.type == LevelType::MainLine; } // after every second loss
    void OnBtn_Close();

private:
    bool LoseSoundPlay = false;
    double m_WaitClose = 0; // real seconds until which a retry waits for its interstitial
    Child<Node> m_TipIcon{this, "Bg/CharacterLeft/Icon"};
    Child<Ym_Com_LevelProp_Lose> m_levelProp{this, "Bg/LimitsGroup"};
    Child<Node> m_BtnRetry{this, "Bg/BtnGroup/btn_retry"};
    Tap m_OnRetry{this, "Bg/BtnGroup/btn_retry", &Ym_Popup_Lose::OnBtn_Retry};
    Tap m_OnClose{this, "Bg/btn_close", &Ym_Popup_Lose::OnBtn_Close, {.quick = true}};

    Node& PlayButton() override { return *m_BtnRetry; }
    bool IsUpgradeAdvised() const;
    void CheckLoseGuide();
    void OnBtn_Retry();
    static Task<> Retry(std::vector<int> items);
};
