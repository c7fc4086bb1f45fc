/*
 * Shows one of the legal notices, picked by its number, over everything else on the screen.
 * ShowNotice marks the check as busy at once, and the mark stays until the popup is gone. When the
 * popup shows, it looks up the wording for its number, fills in the player's band of ages and
 * offers one of two buttons. A verified player gets the confirm button, which quits the game or
 * just closes, as the wording's entry says. Others get the button that leads to the form for name
 * and number.
 */
#pragma once
#include "app/realname/AuthenticationManager.h"
#include "app/realname/AuthenticationPopup.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/YmUILangText.h"

// The notices that the law asks for. However one is closed, the check raises it again within five seconds while its cause lasts.
class AuthenticationNocticePopup final : public BareDialog {
    DIALOG(AuthenticationNocticePopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_tips.prefab")
public:
    static constexpr int Minor = 1, MustVerify = 12, MinorInTime = 13; // the notices that the game raises

    static void ShowNotice(int id) {
        // From now on, not only once it is loaded; and until it is gone, or couldn't be opened.
        auto& check = AuthenticationManager::Instance();
        check.EventMessageIsDirty = true;
        // The callback clears the mark when the last holder lets go of it. The opening function
        // holds it first and then moves it into the popup, so it also runs if the popup never
        // opens. It looks the service up again because the check may have been taken away by then.
        auto open = std::make_shared<Subscription>([] {
            if (auto* check = Service<RealNameCheck>::Get()) check->EventMessageIsDirty = false;
        });
        YmUIDialogManager::ShowDialog<AuthenticationNocticePopup>([id, open](AuthenticationNocticePopup& popup) {
            popup._txtContentId = id;
            popup.WhileOpen(std::move(*open));
        }).Forget();
    }

    void OnShow() override {
        DialogOrder = AboveAllElse;
        BareDialog::OnShow();
        const auto& check = YmAgeSDK::Instance();
        // Entries without {0} simply ignore the band's name. A wording that can't be formatted
        // leaves the text empty.
        _contentText->SetText(Format(WordingOf(_txtContentId).text, AgeLimits::Of(check.GetUserState()).name).value_or(""));
        // The two buttons exclude each other, so exactly one of them can be tapped.
        _btnConfirm->SetActive(check.IsValidate());
        authenticationNode->SetActive(!check.IsValidate());
    }

private:
    static constexpr int AboveAllElse = 1000;

    // Their wording is the law's, in every language of the game. {0} is the band of ages.
    struct Wording {
        int id;
        bool quits; // its button ends the game
        const char* text;
    };

    static constexpr Wording wordings[] = {
        {Minor, true,
         "<b>【健康系统】</b>根据国家新闻出版署《关于防止未成年人沉迷网络游戏的通知》的相关要求，您是{0}的未成年"
         "人,仅可在周五、周六、周日和法定节假日每日20时至21时登录游戏,请合理安排游戏时间，劳逸结合，点击“确定”即可"
         "退出游戏。"},
        {4, true, "现在是游客体验模式！您在15日内累计试玩游戏时间已经超过1个小时。请尽快进行实名认证。点击“关闭”即可退出游戏。"},
        {5, false,
         "<b>【健康系统】</b>根据国家新闻出版署《关于防止未成年人沉迷网络游戏的通知》的相关要求,您是16周岁以上未"
         "满18周岁的未成年人，每月充值金额累计不得超过400元人民币，单次充值金额不得超过100元人民币，点击确定即可返"
         "回游戏。"},
        {6, false,
         "<b>【健康系统】</b>根据国家新闻出版署《关于防止未成年人沉迷网络游戏的通知》的相关要求,您是8周岁以上未满"
         "16周岁的未成年人，每月充值金额累计不得超过200元人民币，单次充值金额不得超过50元人民币，点击确定即可返回游"
         "戏。"},
        {7, true, "现在是游客体验模式！该模式下无法为您提供充值服务。请尽快进行实名认证。"},
        {8, false,
         "该账号已被纳入防沉迷系统。您是未满8周岁的未成年用户。该游戏将不为您提供游戏付费服务。仅可在周五、周六、周日和法"
         "定节假日每日20时至21时登录游戏,请合理安排游戏时间，劳逸结合。请知晓，谢谢！"},
        {9, false,
         "该账号已被纳入防沉迷系统。您是8周岁以上未满16周岁的未成年用户。您的单次充值金额不得超过50元人民币，每月充值"
         "金额累计不得超过200元人民币。仅可在周五、周六、周日和法定节假日每日20时至21时登录游戏,请合理安排游戏时间"
         "，劳逸结合。请知晓，谢谢！"},
        {10, false,
         "该账号已被纳入防沉迷系统。您是16周岁以上未满18周岁的未成年用户。您的单次充值金额不得超过100元人民币，每月"
         "充值金额累计不得超过400元人民币。仅可在周五、周六、周日和法定节假日每日20时至21时登录游戏,请合理安排游戏"
         "时间，劳逸结合。请知晓，谢谢！"},
        {11, false,
         "<b>【健康系统】</b>根据国家新闻出版署《关于防止未成年人沉迷网络游戏的通知》的相关要求，您是{0}的未成年"
         "人，您可玩游戏时间还剩余5分钟，游戏时间结束后无法登陆游戏。请合理安排游戏时间，劳逸结合，点击“确定”即可返回游"
         "戏。"},
        {MustVerify, true,
         "<b>亲爱的主厨：</b>根据国家最新法规规定，所有游戏用户均需进行实名认证，且未成年人将受到防沉迷功能限制。未"
         "实名认证的用户不能体验任何游戏内容，请尽快完成实名。您的实名信息将会提交至国家信息中心进行认证，我们将严格保护您"
         "的个人信息安全。"},
        {MinorInTime, false,
         "<b>【健康系统】</b>根据国家新闻出版署《关于防止未成年人沉迷网络游戏的通知》的相关要求，您是{0}的未成年"
         "人,仅可在周五、周六、周日和法定节假日每日20时至21时登录游戏,请合理安排游戏时间，劳逸结合。"},
    };

    // An id that isn't in the table, such as 2, gives an empty text with quits set, so its confirm
    // button ends the game.
    static Wording WordingOf(int id) {
        auto found = std::ranges::find(wordings, id, &Wording::id);
        return found == std::end(wordings) ? Wording{id, true, ""} : *found;
    }

    // Set by ShowNotice before the popup shows. 0 has no entry in the table.
    int _txtContentId = 0;

    Child<YmUILangText> _contentText{this, "Bg/notice"};
    Child<Node> _btnConfirm{this, "Bg/btn_ok"}, authenticationNode{this, "Bg/btn_verify"};
    Tap m_OnConfirm{this, "Bg/btn_ok", &AuthenticationNocticePopup::OnConfirmBtnClicked};
    Tap m_OnVerify{this, "Bg/btn_verify", &AuthenticationNocticePopup::OnAuthenticationBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &AuthenticationNocticePopup::OnCloseBtnClicked};

    // Notice 1 quits the game here, while 13 only closes.
    void OnConfirmBtnClicked() {
        if (WordingOf(_txtContentId).quits) AuthenticationManager::Instance().QuitGame();
        else OnClose();
    }
    void OnAuthenticationBtnClicked() {
        OnClose();
        AuthenticationPopup::ShowAuthentication();
    }
};
