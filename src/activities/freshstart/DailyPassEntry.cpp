#include "activities/freshstart/DailyPassDataManager.h"
#include "activities/freshstart/DailyPassPopup.h"
#include "economy/calendar/LateGifts.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"

namespace {

class DailyPassEntry final : public LateGifts, public LevelActivities {
    bool Serves(std::string_view name) const override { return name == "DailyPass"; }
    bool StaysFinished(const PopupDataConfig&) const override { return true; }
    void TurnRound(PopupDataConfig& row) override {
        PopupEntry::TurnRound(row);
        DailyPass().WelcomeNewcomer();
        PayDueGifts(); // each day's gift belongs to that day
    }
    void PayDueGifts() override {
        for (int day = 1; day < DailyPass().CurrentAwardDay(); ++day)
            if (DailyPass().IsAwardOwed(day))
                if (auto paid = Booking::Give("fresh start", DailyPass().GiftOf(day), [&] { DailyPass().SetAwardObtained(day); }))
                    PaidLate(*paid);
    }
    bool IsListed(const PopupDataConfig&) const override { return DailyPass().IsActivityValid(); }
    IconDot RedDot(const PopupDataConfig&) const override { return {DailyPass().IsAwardOwed()}; }

    bool HeedsDailyLimit(const PopupDataConfig&) const override { return false; } // a gift that waits pops up all the same
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && DailyPass().IsActivityValid() &&
               (DailyPass().IsAwardOwed() || row.IsDailyDisplayCountAvailable());
    }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return DailyPassPopup::ShowDailyPass(row, automatic); }

    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (start.params.type == LevelType::MainLine || start.params.type == LevelType::Pink) DailyPass().IncreasePassCount(1);
        return {};
    }
    bool AddScore(PopupDataConfig&, int wins) override {
        DailyPass().IncreasePassCount(wins);
        return true;
    }
};
const PopupEntry::Register<DailyPassEntry> dailyPass;

} // namespace
