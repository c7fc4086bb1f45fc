/*
 * Joins late receipts into one and shows the sum a single time.
 */
#include "activities/frame/rewards/LateGifts.h"

#include "economy/rewards/ShowAndWait.h"
#include "userdata/saves/AllOrNothing.h"

void LateGifts::Add(const Receipt& paid) {
    AllOrNothing::Afterwards([this, paid] {
        if (m_Paid) *m_Paid += paid;
        else m_Paid = paid;
    });
}

Task<> LateGifts::Show() {
    // Emptied before the wait, so a second call meanwhile doesn't show them again.
    const std::optional<Receipt> paid = std::exchange(m_Paid, std::nullopt);
    if (paid) co_await ShowAndWait(*paid);
}
