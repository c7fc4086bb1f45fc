#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

struct LevelStart;

// The icon of an event that a level will feed, on the popup before it: <left-icon picture="…"> <Ym_Popup_LeftIcon/> </left-icon>
class Ym_Popup_LeftIcon final : public Component, public Bound {
    COMPONENT(Ym_Popup_LeftIcon)
public:
    bool m_ClosesAll = false; // a tap leaves no dialog below either

    void Init(YmUIDialog& dialog, PopupDataConfig& act, const LevelStart& start);

    void Describe(Fields& f) override { f("closesAll", &m_ClosesAll); }
    void Update() override;
    void OnDestroy() override { m_Dialog = nullptr; } // a popup that is closing holds this icon in turn

private:
    PopupDataConfig* popupData = nullptr;
    Ref<YmUIDialog> m_Dialog;
    bool m_ShowDouble = false; // until the double points run out
    Child<Text> m_Text{this, "score/Text"}, m_TimeText{this, "double/Text"};
    Child<Node> m_DoubleTip{this, "double"};
    Tap m_OnTap{this, "", &Ym_Popup_LeftIcon::OnBtn_Btn};

    void OnBtn_Btn();
};
