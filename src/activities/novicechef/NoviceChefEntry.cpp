#include "economy/calendar/PopupEntry.h"
#include "platform/clock/YmTimeSystem.h"

namespace {

// A newcomer's event that has rules, but as yet no row and no popup.
class NoviceChefEntry final : public PopupEntry {
    bool Serves(std::string_view name) const override { return name == "NoviceChef"; }
    bool StaysFinished(const PopupDataConfig&) const override { return true; }
    bool PopsUp(const PopupDataConfig&) const override { return false; }
    bool IsListed(const PopupDataConfig&) const override { return YmTimeSystem::IsNetworkTimeValid(); }
    Task<> Open(PopupDataConfig&, bool) override { co_return; }
    std::string PopupKey(const PopupDataConfig&) const override { return {}; }
};
const PopupEntry::Register<NoviceChefEntry> noviceChef;

} // namespace
