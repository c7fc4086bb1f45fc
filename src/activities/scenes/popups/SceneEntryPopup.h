#pragma once
#include "activities/frame/EventTimer.h"
#include "economy/calendar/PopupBase.h"
#include "ui/dialogs/Entrance.h"

class SceneEvent;

// The card that announces an event with its time left; Play leads into its scene. The kit's <scene-card>.
class SceneEntryPopup final : public PopupBase {
    DIALOG(SceneEntryPopup)
public:
    void OnConfig() override;
    Task<> OnLoadRes(bool resume) override;
    void OnAnimationIn() override { PlayEntrance(this, *_animator, "complete_in").Forget(); }

private:
    Child<Animator> _animator{this, ""};
    Child<EventTimer> m_Timer{this, "Bg/timeLimited"};
    Tap m_OnPlay{this, "Bg/btn_play", &SceneEntryPopup::OnPlayBtnClicked};

    SceneEvent& Event() const;
    void OnDataAssigned() override;
    void OnPlayBtnClicked();
};
