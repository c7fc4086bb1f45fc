#pragma once
#include "economy/booking/Booking.h"
#include "engine/frame/Task.h"

// Gifts that were reached, never opened, and paid when their run was over. The map shows them as one.
class LateGifts {
public:
    void Add(const Receipt& paid); // it counts once it is saved
    Task<> Show();                 // ends at once when there are none

private:
    std::optional<Receipt> m_Paid;
};
