#pragma once
#include "activities/frame/EventPage.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/winstreak/WinStreakEntry.h"
#include "foundation/tables/Sound.h"

// What the three streaks' pages share: how they open, the help at first, Play, and how a gift is opened.
class WinStreakPage : public EventPage {
public:
    // A page's event: static const PopupEntry::Register<WinStreakPage::Entry<CakePopup>> cake;
    template <class Page>
    struct Entry final : WinStreakEntry {
        Entry() : WinStreakEntry(Page::Type) {}
        Task<> ShowPage(PopupDataConfig& row, bool automatic, bool fromLevel) override {
            return PopupBase::Show<Page>(row, automatic, [fromLevel](Page& page) { page.ShowFromLevel = fromLevel; });
        }
    };

    bool ShowFromLevel = false;

    void OnShowed() override;
    bool OnEscapePressed() override { return m_OpensGift || EventPage::OnEscapePressed(); }

protected:
    using Row = WinStreakDataManager::Row;

    WinStreakDataManager m_Streak;
    bool m_Complete = false; // the last gift was opened here; the save is that of the next run by then

    explicit WinStreakPage(StreakType type) : m_Streak(type) {}

    virtual void UpdateView() = 0; // all but the bar's way, at once
    virtual Task<> Present() = 0;  // what has changed since it was last shown
    virtual void ShowBoxes() {}    // again when one has taken off
    virtual void OnGiftBooked(Row) {}

    bool IsOpen() const { return Alive() && !Closing() && State() != YmUIDialogState::OnClosed; }
    Task<bool> Pause(float seconds); // false when the page has gone meanwhile
    GiftBar::Step StepOf(Row row, int target) const;
    Task<bool> OpenGift(Row row, const GiftBar& bar, int step, Sound sound); // books it, and ends when it was shown; false: not booked

private:
    bool IsInitEvent = true;
    bool m_OpensGift = false; // the back key leaves it open meanwhile: another gift may be due
    Tap m_OnPlay{this, "Bg/btn_play", &WinStreakPage::OnPlayBtnClicked};

    EventRules::Sheet Rules() const override;
    void OnDataAssigned() override { UpdateView(); }
    Task<> Begin();
    void OnPlayBtnClicked();
};
