#pragma once
#include "economy/bar/BarHolds.h"
#include "economy/bar/BarParts.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// Lives, coins, diamonds and stars at the top of the screen. It only shows: Booking writes, and BarHolds keeps old numbers
// in place while a reward is on its way. One bar serves the whole run, whatever the scene.
//     if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND | CurrencyType::THEW, false, CurrencyBar::Right);
class CurrencyBar final : public Component, public Bound, public BalanceBar {
    COMPONENT(CurrencyBar)
public:
    static constexpr int Middle = 4, Right = 5; // alignments

    static CurrencyBar* Instance();       // none while its template loads; a new one is seen from its first Show on
    static Task<Ref<CurrencyBar>> Load(); // none when there is no template

    Child<Node> pacIcon{this, "ui_pack"}; // the bag, while items fly into it

    // ---- what it shows, and where
    void Show(CurrencyType types, bool immediately = false, int alignment = Middle) override;
    void Hide() { Show(CurrencyType::NONE); }
    void SetOrderNormal(CurrencyType types) { SetLook({types, CurrencyAlignment(), Look().order}); }
    Look GetLook() const override { return {_currentDisplayType, CurrencyAlignment(), GetSortingOrder()}; }
    void SetLook(const Look& look) override;
    // Hides it. At the end it looks as before, or as a page that has closed meanwhile gave it back.
    Subscription Borrow();
    CurrencyType CurrentDisplayType() const { return _currentDisplayType; }
    int CurrencyAlignment() const { return m_Root_Group->m_Align; }
    void UpdateLayoutAlignment(int alignment) { m_Root_Group->SetAlign(alignment); }
    void DefaultLayoutAlignment() { UpdateLayoutAlignment(Middle); }
    int GetSortingOrder() const { return m_Order; }
    void SetSortingOrder(int order) override { m_Order = order; }

    // ---- its numbers
    void ForceUpdate();
    void EnableUpdateUI() { m_UpdateUI = true; } // once a second
    void DisableUpdateUI() { m_UpdateUI = false; }
    void UpdateTextValue(CurrencyType type, int count); // counts held coins or diamonds up
    static std::string ParseCurrencyValueString(CurrencyType type, int value);
    static std::string getNextThewTimeString(); // "29:59"; empty while the lives are full

    // ---- its icons
    Node* Icon(CurrencyType type); // where flights land
    void TriggerScale(CurrencyType type);
    Picture* GetWorldCoinIcon(int world) override; // 0: the latest
    Picture* GetCurrentWorldCoinIcon() override { return GetWorldCoinIcon(BarHolds::CurrentWorld()); }
    Picture* GetLatestWorldCoinIcon() { return GetWorldCoinIcon(0); }

    // ---- after a lost level: the first while the scene loads, the second once it is seen
    void StopThewUpdateAndAdjustThew();
    static Task<> ChargeLostLives(); // and the heart breaks, if there is a bar
    void OnLivesLanded();            // those that were lost before have nothing to show any more
    Task<> CheckBrokenAnimation();   // ends with its lesson

    void TriggerDiamondClickAction();
    static Task<> DelayForSpeed(Ref<Animator> animator); // it runs at its usual speed again, a moment later

    void Awake() override;
    void Update() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    CurrencyType _currentDisplayType = CurrencyType::ALL;
    bool m_UpdateUI = true;
    float m_UpdateTick = 0;
    int m_Order = -1;
    bool m_IsSeen = false; // as it looks now
    Subscription m_LostLivesStay;
    std::weak_ptr<Look> m_AfterBorrower;

    Child<Canvas> _parentCanvas{this, ""};
    Child<Animator> m_Animator{this, ""};
    Child<YmWorldCoins> _worldCoins{this, ""};
    Child<LayoutGroup> m_Root_Group{this, "root"};

    Child<Node> m_Thew{this, "root/thew"}, m_ThewPlus{this, "root/thew/btn_plus"};
    Child<Text> m_Text_Thew{this, "root/thew/thew_icon/num"}, m_Thew_Broken_before{this, "root/thew/thew_icon/broken_ani_num"};
    Child<YmUILangText> m_Thew_Update_Text{this, "root/thew/thew_bg/Text"}, m_Thew_Fll_Text{this, "root/thew/thew_bg/Text_full"};
    Child<Animator> m_HeartBrokenAnimator{this, "root/thew/thew_icon/BrokenHeart"};
    Child<HeartBroken> m_HeartBroken{this, "root/thew/thew_icon/BrokenHeart"};
    Child<Text> m_HeartBrokenText{this, "root/thew/thew_icon/BrokenHeart/count"};
    Child<Node> m_ThewGuideNode{this, "root/thew/thew_icon/thew_icon/thewTarget"};
    Child<Node> m_InfinityThew{this, "root/thew_unlimited"};
    Child<Text> m_InfinityThew_Text{this, "root/thew_unlimited/thew_bg/Text"};

    Child<Node> m_Coin{this, "root/currency_coin"}, m_Diamond{this, "root/currency_diamond"}, m_Star{this, "root/currency_star"};
    Child<Text> m_Text_Coin{this, "root/currency_coin/Text"}, m_Text_Diamond{this, "root/currency_diamond/Text"};
    Child<Text> m_Text_Star{this, "root/currency_star/Text"};
    Child<Node> m_CoinPlus{this, "root/currency_coin/btn_plus"}, m_DiamondPlus{this, "root/currency_diamond/btn_plus"};
    Child<DiamondClickTips> _diamondClickTips{this, "root/currency_diamond/btn_plus/tips"};

    Child<CurrencyBar_IconAni> m_ThewIcon{this, "root/thew/thew_icon"}, m_InfinityIcon{this, "root/thew_unlimited/thew_icon"};
    Child<CurrencyBar_IconAni> m_Coin_icon{this, "root/currency_coin/coin_icon"}, m_StarIcon{this, "root/currency_star/star_icon"};
    Child<CurrencyBar_IconAni> m_DiamondIcon{this, "root/currency_diamond/diamond_icon"};

    Tap m_OnThew{this, {"root/thew_unlimited", "root/thew", "root/thew/btn_plus"}, &CurrencyBar::OnClickThew};
    Tap m_OnCoin{this, "root/currency_coin", &CurrencyBar::OnClickCoin};
    Tap m_OnDiamond{this, {"root/currency_diamond", "root/currency_diamond/btn_plus"}, &CurrencyBar::TriggerDiamondClickAction};

    void Wear(const Look& look);
    void UpdateThew(const Balances& shown);
    void UpdateCoinIcon(); // of the whole scene
    Task<> BreakHeart(int lost);
    void HeartBrokenCallback();
    void OnClickThew();
    void OnClickCoin();
    static bool CanExplainCoins(); // no plus sign stands where a tap on it does nothing
    static bool CanOpenShop();
};
