#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

struct LevelStart;

// The icon of an event that a level will feed, on the popup before it: <left-icon picture="…"> <Ym_Popup_LeftIcon/> </left-icon>
// One with a score overrides Init and calls SetScore.
class Ym_Popup_LeftIcon : public Component, public Bound {
    COMPONENT(Ym_Popup_LeftIcon)
public:
    virtual void Init(YmUIDialog& dialog, PopupDataConfig& act, const LevelStart& start);
    void SetScore(int score);

    void Update() override;
    void OnDestroy() override { m_Dialog = nullptr; } // a popup that is closing holds this icon in turn

protected:
    PopupDataConfig* popupData = nullptr;

    virtual void OnActCallback(PopupDataConfig& act); // the level's popup has closed: as a tap on the row's icon

private:
    Ref<YmUIDialog> m_Dialog;
    bool m_ShowDouble = false; // until the double points run out
    Child<Text> m_Text{this, "score/Text"}, m_TimeText{this, "double/Text"};
    Child<Node> m_DoubleTip{this, "double"};
    Tap m_OnTap{this, "", &Ym_Popup_LeftIcon::OnBtn_Btn};

    void OnBtn_Btn();
};
