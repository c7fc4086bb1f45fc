#pragma once
#include "ui/dialogs/YmUIDialogManager.h"

// Before a video, in China: videos can be skipped.
class SkipAdsTipsPopup final : public YmUIDialog {
    DIALOG(SkipAdsTipsPopup, "Assets/Kitchen/UI_Pub/Prefab/popup_skip_ads.prefab")
public:
    enum class Answer { None, Watch, Skip }; // none: it was closed with all other dialogs

    static bool NeedShowTips(); // every other day, for who has never paid and has no chance to skip
    static Task<Answer> Show();
    static bool HasEverPaid();

private:
    Answer m_Answer = Answer::None;
    Tap m_OnWatch{this, {"Bg/btn_watch", "Bg/btn_close"}, &SkipAdsTipsPopup::OnCloseBtnClicked};
    Tap m_OnSkip{this, "Bg/btn_skip", &SkipAdsTipsPopup::OnSkip};

    void OnStart() override;
    void OnShow() override;
    void OnSkip();
    void OnClosed() override;
};
