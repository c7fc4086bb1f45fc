#include "economy/calendar/LateGifts.h"

#include "economy/rewards/CommonRewardDialog.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/AllOrNothing.h"

void LateGifts::PaidLate(const Receipt& paid) {
    AllOrNothing::Afterwards([this, paid] {
        if (m_Paid) *m_Paid += paid;
        else m_Paid = paid;
    });
}

Task<> LateGifts::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (moment != MapMoment::Settlement || !row) co_return;
    if (YmTimeSystem::IsSettled() && row->IsOver()) PayDueGifts();
    const std::optional<Receipt> paid = std::exchange(m_Paid, std::nullopt);
    if (paid) co_await CommonRewardDialog::ShowReward(*paid);
}
