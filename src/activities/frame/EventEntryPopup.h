#pragma once
#include "activities/frame/EventPage.h"
#include "ui/words/YmUILangText.h"

// Invites the player into an event that has to be joined. Its template is the kit's <event-entry>.
//     return EventEntryPopup::Show(row, automatic, {.join = [] { return Save().Join(); }, .next = [] { return RacePage::Show(); }});
class EventEntryPopup final : public EventPage {
    DIALOG(EventEntryPopup)
public:
    struct Invitation {
        std::function<void()> join;   // Go: what it saves, a starting gift too
        std::function<Task<>()> next; // and what opens then; none: the next level
        std::function<void()> shown;  // each time
        std::string key;              // of its template; none: the row's PopupKey
        EventRules::Sheet rules;
        int phase = 0;       // "Round 2"
        int description = 0; // a text in place of the template's
    };

    static Task<> Show(PopupDataConfig& row, bool automatic, Invitation invitation); // ends when the player is through with `next`

    void OnShow() override;

private:
    Invitation m_Invitation;
    Child<YmUILangText> _phaseText{this, "Bg/phase/Text"}, _descriptionText{this, "Bg/description"};
    Tap m_OnGo{this, "Bg/btn_start", &EventEntryPopup::OnGoBtnClicked};

    EventRules::Sheet Rules() const override { return m_Invitation.rules; }
    void OnDataAssigned() override;
    void OnGoBtnClicked();
};
