#include "activities/risingchef/NoviceAwardPopup.h"
#include "economy/calendar/LateGifts.h"

namespace {

class NoviceAwardEntry final : public LateGifts {
    bool Serves(std::string_view name) const override { return name == "NoviceAward"; }
    IconDot RedDot(const PopupDataConfig&) const override {
        return IconDot::Number(NoviceAwardManager::Instance().GetNotObtainedAwardCount());
    }
    void PayDueGifts() override {
        NoviceAwardManager& awards = NoviceAwardManager::Instance();
        if (!Row()->GetCountDownStartTime() || Row()->IsActivityFinished()) return;
        for (const auto* row : awards.GetAwardDatas())
            if (awards.IsOwed(*row))
                if (auto paid = Booking::Give("rising chef", awards.RewardOf(*row), [&] { awards.SetAwardObtained(*row); }))
                    PaidLate(*paid);
        Row()->SetActivityFinished(); // levels that are won from now on bring none
    }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<NoviceAwardPopup>(row, automatic); }
};
const PopupEntry::Register<NoviceAwardEntry> noviceAward;

} // namespace
