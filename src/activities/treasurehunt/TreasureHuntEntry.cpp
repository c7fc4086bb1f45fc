// The hunts and their ticket packs, as the map and its queue know them.
#include "activities/treasurehunt/page/TreasureHuntMainPage.h"
#include "activities/treasurehunt/popups/TreasureHuntPackPopup.h"
#include "activities/treasurehunt/popups/TreasureHuntPopup.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/calendar/LateGifts.h"
#include "economy/calendar/PopupManager.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/services/TreasureHunts.h"
#include "economy/shop/ProductFamily.h"

namespace {

const HuntTheme& ThemeOf(const PopupDataConfig& row) { return *HuntTheme::Of(row.resourceName); }

// What a hunt's row and its pack's have in common.
class HuntRows : public LateGifts {
protected:
    bool HeedsDailyLimit(const PopupDataConfig&) const override { return false; }
};

class TreasureHuntEntry final : public HuntRows, public TreasureHunts {
public:
    TreasureHuntEntry() {
        Service<TreasureHunts>::Set(this);
        Own(Booking::OnBooked().Add([this](const Receipt& receipt) {
            if (!receipt.given.items.empty() || !receipt.paid.items.empty()) RefreshIcon();
        }));
    }

private:
    static constexpr int LevelsUntilReminder = 5;

    bool Serves(std::string_view name) const override { return HuntTheme::Of(name) && !name.ends_with("Pack"); }
    std::string PopupKey(const PopupDataConfig& row) const override { return ThemeOf(row).Key("MainPopup"); }
    IconDot RedDot(const PopupDataConfig&) const override { return {Hunts().HasTickets()}; }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (!row.IsAvailable()) co_return RebuildIcons();
        if (auto run = HuntRun::Started(ThemeOf(row))) co_await TreasureHuntMainPage::Show(row, *run);
        else co_await PopupBase::Show<TreasureHuntPopup>(row, automatic);
    }
    bool PopsUp(const PopupDataConfig& row) const override {
        if (!PopupEntry::PopsUp(row)) return false;
        const int played = UserGameCountManager::Instance().GetUserEnterFightCount(row.availableLevel);
        return played == 0 ? row.IsDailyDisplayCountAvailable() : played == LevelsUntilReminder && Hunts().HasTickets();
    }

    // What was won could have been taken at any time, but for a joker that isn't paid.
    void PayRun(const HuntTheme& theme) {
        auto run = HuntRun::Started(theme);
        if (!run || run->WaitsAtJoker() || run->GetUserRewardList().empty()) return;
        if (auto payout = run->PayOut()) PaidLate(payout->receipt);
    }
    void PayDueGifts() override {
        for (PopupDataConfig* row : Rows())
            if (row->IsOver()) PayRun(ThemeOf(*row));
    }
    void Reset(const HuntTheme& theme) {
        PayRun(theme);
        Hunts().ResetAllData(theme);
    }
    void OnFinished(PopupDataConfig& row) override { Reset(ThemeOf(row)); }
    void AfterRestart(PopupDataConfig& row) override {
        const HuntTheme& theme = ThemeOf(row);
        const bool endWasMissed = Hunts().IsTreasureHuntOpened(theme);
        if (theme.resets == HuntTheme::Resets::AtItsStart || endWasMissed) Reset(theme);
    }

    bool IsTreasureHuntActivityAvailable() override {
        return std::ranges::any_of(PopupManager::Instance().PopupDataConfigs(), [](const PopupDataConfig& row) {
            return row.resourceName.starts_with("TreasureHunt_") && row.IsAvailable();
        });
    }
};
const PopupEntry::Register<TreasureHuntEntry> treasureHunt;

class TreasureHuntPackEntry final : public HuntRows, public ProductFamily {
    bool Serves(std::string_view name) const override { return HuntTheme::Of(name) && name.ends_with("Pack"); }
    std::string PopupKey(const PopupDataConfig& row) const override { return ThemeOf(row).Key("PackPopup"); }
    std::string IconKey(const PopupDataConfig& row) const override { return ThemeOf(row).Key("PackFloatItem"); }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return PopupBase::Show<TreasureHuntPackPopup>(row, automatic); }

    bool Sells(const ShopDataConfig& product) const override {
        return std::ranges::any_of(HuntCards, [&](const HuntCard& card) { return product.PropsDictionary.Count(card.ticket) > 0; });
    }
    void OnDelivered(const ShopDataConfig& product, bool) override { Hunts().Keep(product.PropsDictionary); }
};
const PopupEntry::Register<TreasureHuntPackEntry> treasureHuntPack;

} // namespace
