#pragma once
#include "ui/dialogs/BareDialog.h"
#include "ui/words/YmUILangText.h"

// Tells what allowing tracking would bring. Only on the iOS channels, and at most once in two days.
class ATTGuidePopup final : public BareDialog {
    DIALOG(ATTGuidePopup, "Assets/Kitchen/UI_Pub/Prefab/popup_att_guide.prefab")
public:
    static constexpr const char* AfterVideo = "ios_att_guide1";
    static constexpr const char* NoVideo = "ios_att_guide2";

    static Task<> Show(std::string page); // if it may
    static Task<> ShowAfterVideo();       // once the player rests on a map: never over the reward, nor in a level
    static bool NeedShowATTGuide();
    static void UpdateATTGuideTimeStamp();
    static void CheckLocalAttFlag(); // tells analytics when the player came back from the settings with a yes

    void OnShowed() override;

private:
    Child<YmUILangText> _contentText{this, "Bg/content"};
    Child<Node> _guide1Role{this, "Bg/role1"}, _guide2Role{this, "Bg/role2"};
    Tap m_OnContinue{this, "Bg/btn_continue", &ATTGuidePopup::OnContinueBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &ATTGuidePopup::OnCloseBtnClicked};
    std::string _guidePage;

    void UpdateView();
    void OnContinueBtnClicked();
};
