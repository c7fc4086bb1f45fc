#include "activities/risingchef/NoviceAwardPopup.h"
#include "economy/calendar/PopupEntry.h"

namespace {

class NoviceAwardEntry final : public PopupEntry {
    bool Serves(std::string_view name) const override { return name == "NoviceAward"; }
    IconDot RedDot(const PopupDataConfig&) override { return IconDot::Number(NoviceAwardManager::Instance().GetNotObtainedAwardCount()); }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<NoviceAwardPopup>(row, automatic); }
};
const PopupEntry::Register<NoviceAwardEntry> noviceAward;

} // namespace
