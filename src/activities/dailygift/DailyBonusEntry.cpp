#include "activities/dailygift/DailyBonusPopup.h"
#include "activities/dailygift/DailyBonusSave.h"
#include "economy/calendar/PopupEntry.h"

namespace {

// It has no icon: it opens by itself, once a day.
class DailyBonusEntry final : public PopupEntry {
    bool Serves(std::string_view name) const override { return name == "DailyBonus"; }
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && DailyBonusSave::IsDue(); }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<DailyBonusPopup>(row, automatic); }
    std::string IconKey(const PopupDataConfig&) const override { return {}; }
};
const PopupEntry::Register<DailyBonusEntry> dailyBonus;

} // namespace
