#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "engine/text/Text.h"
#include "level/control/LevelActivities.h"
#include "ui/dialogs/Bound.h"

// An event's tag beside the popups of the blue level. Its template is <level-tag art="…"> <MyTag/> … </level-tag>.
// It only shows: what a result changed is saved by then, and the same popup may ask for a new tag.
class Ym_ActFightDrop : public Component, public Bound {
    COMPONENT(Ym_ActFightDrop)
public:
    void SetActConfig(PopupDataConfig& act, Ym_ActFightDropEntryType entryType);
    virtual bool Enable() { return true; }   // the player takes part; the column shows an invitation all the same
    virtual Task<> OnInit() { co_return; }   // its nodes are bound; it isn't seen yet
    virtual void OnShow() { m_Show = true; } // it has swung down
    virtual void OnUpdate(float elapsed);    // ten times a second: the row's time left

    void Update() override;

protected:
    PopupDataConfig* m_ActConfig = nullptr;
    Ym_ActFightDropEntryType m_EntryType{};
    Child<Text> m_time_text{this, "board/time/time_text"};

    virtual void OnBtn_bg(); // before the level only: opens the row's popup

private:
    float m_UpdateTick = 0;
    bool m_Show = false;
    Tap m_OnTap{this, "board", &Ym_ActFightDrop::OnTap, {.scale = false}};

    void OnTap();
};
