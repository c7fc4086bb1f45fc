#pragma once
#include "foundation/scene/YmAnimatorExt.h"
#include "levelflow/results/WinFlights.h"
#include "levelflow/results/Ym_Popup_Win_Award.h"
#include "levelflow/results/Ym_WinPiggy.h"
#include "levelflow/widgets/LevelVideo.h"
#include "ui/dialogs/BareDialog.h"

// Shows what a win has paid: the stars stamp in, the coins count up, and Continue flies them into the bar.
class Ym_Popup_Win final : public BareDialog {
    DIALOG(Ym_Popup_Win, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_win.prefab")
public:
    Child<Node> m_ComboObject{this, "Bg/Combo"};

    static Task<Ref<Ym_Popup_Win>> Show(LevelWin win); // in the frame of its booking

    void OnConfig() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;
    bool OnEscapePressed() override { return true; }

private:
    LevelWin m_Win;
    int m_PaidCoins = 0, m_CurrentShowCoin = 0;
    bool m_loaded = false, m_BtnContinueDoing = false;
    Completion<bool> m_LessonOver; // of the tutorial that stops the combo's count
    Completion<> m_CountsOver;
    Ym_Popup_Win_Award::Cells m_AwardItems;
    LevelVideo m_Video{{VideoPlace::DoubleCoins, "vaddouble", 20006, 20007}};

    Child<Animator> m_ElementAnimator{this, "Bg/ele"};
    Child<Node> m_Stars{this, "Bg/ele/stars"}, m_coin{this, "Bg/ele/coin"}, m_AwardPrafab{this, "Bg/content/prefab_coin"};
    Child<Image> m_CoinIcon{this, "Bg/ele/coin/icon"};
    Child<Text> m_CoinText{this, "Bg/ele/txt_number"}, m_ComboText{this, "Bg/Combo/text2"};
    Child<Animator> m_ComboAnimator{this, "Bg/Combo"}, m_DoubleCoinAnimator{this, "Bg/DoubleCoins"};
    Child<AnimationEventHandler> m_DoubleLands{this, "Bg/DoubleCoins"};
    Child<Node> m_ButtonGroup{this, "Bg/btn_group"}, m_BtnAdDouble{this, "Bg/btn_group/btn_adDouble"};
    Child<Node> m_ActFightDropContainer{this, "activities"};
    Child<Ym_WinPiggy> m_win_pig{this, "Bg/win_pig"};
    Child<WinFlights> m_Flights{this, "flights"};
    Tap m_OnDouble{this, "Bg/btn_group/btn_adDouble", &Ym_Popup_Win::OnBtn_btn_ad};
    Tap m_OnContinue{this, "Bg/btn_group/btn_continue", &Ym_Popup_Win::OnBtn_Continue};

    bool Counts() const { return Alive() && !m_BtnContinueDoing; }
    Task<> OnPlayAnimation();
    void StampStar(int star);
    Task<> PlayComboItemAnimationAsync();
    Task<> PlayComboAnimation();
    Task<> PlayDoubleCoinAnimation();
    Task<> CountUp(int amount, int steps, Text* left);
    void ShowCoins(int coins);
    void OnBtn_btn_ad();
    Task<> OnAdsRewarded(int coins);
    Task<> OnBtn_Continue();
};
