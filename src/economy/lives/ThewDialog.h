#pragma once
#include "economy/lives/ThewPackItem.h"
#include "engine/layout/Image.h"
#include "engine/layout/ScrollView.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/lists/Ym_ScrollPage.h"

// The lives, and four ways to more of them: diamonds, a video, two packs, the pass.
class ThewDialog final : public YmUIDialog {
    DIALOG(ThewDialog, "Assets/Kitchen/UI_Pub/Prefab/popup_energe.prefab")
public:
    static constexpr int DiamondPerOneThew = 10;

    // Play closes all dialogs and runs the callback; without one it leads to the scene's next level.
    static void Show(std::function<void()> playActionCallback = {});

    void OnShow() override;
    void OnUpdateDialog(float dt) override;

private:
    std::function<void()> _playActionCallback;
    bool trackAdsExposureEvent = true;
    int m_ShownLives = 0;      // the view is drawn again when the save has others
    bool m_HeartFlies = false; // but not before they have landed

    Child<YmUILangText> _titleText{this, "Bg/content/title/text"}, _contentText{this, "Bg/content/txt_content/content_text"};
    Child<Text> _countDownText{this, "Bg/content/txt_content/count_down"};
    Child<Node> _normalThewView{this, "Bg/content/normal"}, _infinityThewView{this, "Bg/content/infinity"};
    Child<Image> m_Heart{this, "Bg/content/normal/icon"};
    Child<YmUILangText> _thewText{this, "Bg/content/normal/content_thew"};
    Child<Node> _normalBuyContainer{this, "Bg/content/btn/btn_buy/normal"}, _adBtnContainer{this, "Bg/content/btn/btn_buy/ad"};
    Child<Text> _numOfDiamond{this, "Bg/content/btn/btn_buy/normal/btn_cost/num"};
    Child<Text> _numOfDiamond_ad{this, "Bg/content/btn/btn_buy/ad/btn_cost/num"};
    Child<Node> _playBtn{this, "Bg/content/btn/btn_play"}, _boardGolden{this, "Bg/content/board_golden"};
    Child<Node> _thewPackContainer{this, "Bg/popup_extend"};
    Child<Ym_ScrollPage> _scrollPage{this, "Bg/popup_extend/Container"};
    Child<ScrollView> _scrollRect{this, "Bg/popup_extend/Container"};
    Child<ThewPackItem> lowPack{this, "Bg/popup_extend/Container/Viewport/Content/low"}; // once a day
    Child<ThewPackItem> highPack{this, "Bg/popup_extend/Container/Viewport/Content/high"};

    Tap m_OnPlay{this, "Bg/content/btn/btn_play", &ThewDialog::OnPlayBtnClicked};
    Tap m_OnBuy{this, {"Bg/content/btn/btn_buy/normal/btn_cost", "Bg/content/btn/btn_buy/ad/btn_cost"}, &ThewDialog::OnBuyBtnClicked};
    Tap m_OnVideo{this, "Bg/content/btn/btn_buy/ad/btn_ad", &ThewDialog::OnAdsBtnClicked};
    Tap m_OnBoard{this, "Bg/content/board_golden", &ThewDialog::OnGoldenBoardClicked};
    Tap m_OnClose{this, "Bg/content/btn_close", &ThewDialog::OnCloseBtnClicked};

    void UpdateView();
    void UpdatePacks(bool needed);
    void UpdateButtons(bool needed);
    Task<> OnBuyBtnClicked();
    void OnAdsBtnClicked();
    Task<> FlyHeart(Receipt receipt);
    Task<> OnPackBuyClicked(ThewPackItem& card);
    void OnPlayBtnClicked();
    void OnGoldenBoardClicked();
};
