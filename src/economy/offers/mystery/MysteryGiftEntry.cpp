#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/offers/mystery/MysteryGiftPopup.h"
#include "economy/services/Adverts.h"

namespace {

// It comes after every third win, when nothing else wants to open.
class MysteryGiftEntry final : public PopupEntry {
    static constexpr int WinsBetweenGifts = 3;
    int LastDisplaySuccessCount = 0;

    static int Won(const PopupDataConfig& row) { return UserGameCountManager::Instance().GetUserFightSucceedCount(row.availableLevel); }

    bool Serves(std::string_view name) const override { return name == "MysteryGift"; }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        LastDisplaySuccessCount = Won(row);
        return PopupBase::Show<MysteryGiftPopup>(row, automatic);
    }
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && PopupManager::Instance().DisplayData().empty() && Adverts::Offers(VideoPlace::MysteryGift) &&
               Won(row) - LastDisplaySuccessCount >= WinsBetweenGifts;
    }
};
const PopupEntry::Register<MysteryGiftEntry> mysteryGift;

} // namespace
