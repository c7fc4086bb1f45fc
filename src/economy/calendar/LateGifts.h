#pragma once
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupEntry.h"

// An event that loses no gift: what was reached and never opened is paid when its round is over, and the map shows it as one.
class LateGifts : public PopupEntry {
public:
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override;
    void Forget() override { m_Paid.reset(); }

protected:
    virtual void PayDueGifts() {}       // books each, and says so by PaidLate. Its resets call it first
    void PaidLate(const Receipt& paid); // it counts once it is saved

private:
    std::optional<Receipt> m_Paid;
};
