/*
 * Connects the basket with the popup calendar and the shop: one registered entry answers when it
 * opens by itself, which icon it has and which products belong to it. What is on offer is asked
 * afresh from PermanentPackDataManager, and the levels played at the last opening space out the
 * automatic popups.
 */
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/UserGameCountManager.h"
#include "economy/offers/weekendbasket/PermanentPack.h"
#include "economy/shop/ProductFamily.h"

namespace {

class PermanentPackEntry final : public PopupEntry, public ProductFamily {
    static constexpr int LevelsBetweenPopups = 4;
    int LastDisplayEnterCount = 0;

    static PermanentPackDataManager& Packs() { return PermanentPackDataManager::Instance(); }
    static int Played(const PopupDataConfig& row) { return UserGameCountManager::Instance().GetUserEnterFightCount(row.availableLevel); }

    bool Serves(std::string_view name) const override { return name == "PermanentPack"; }
    std::string PopupKey(const PopupDataConfig& row) const override { return PeripheryKey(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        // The packs may have run out since the icon was made, so it is refreshed and no empty
        // dialog opens.
        if (!IsListed(row)) co_return RebuildIcons();
        // Noted for openings by hand too, so these also put off the next automatic one.
        LastDisplayEnterCount = Played(row);
        co_await PopupBase::Show<PermanentPack>(row, automatic);
    }
    bool PopsUp(const PopupDataConfig& row) const override {
        // Opened at 10 levels played, it comes by itself again from 14.
        return PopupEntry::PopsUp(row) && IsListed(row) && Played(row) - LastDisplayEnterCount >= LevelsBetweenPopups;
    }
    bool IsListed(const PopupDataConfig&) const override { return !Packs().GetAvailableConfigs().empty(); }
    std::string IconKey(const PopupDataConfig&) const override {
        std::string name = Packs().GetFloateResourceName();
        return name.empty() ? "" : PermanentPackConfig::IconKey(name);
    }

    bool Sells(const ShopDataConfig& product) const override { return Packs().GetPermanentPackConfig(product.product_id_internal); }
    bool IsOnOffer(const ShopDataConfig& product) override {
        if (product.RefPopupDataConfig()) return ProductFamily::IsOnOffer(product);
        // Holds only for products that Sells accepts; for others the lookup gives null.
        return Packs().GetPermanentPackConfig(product.product_id_internal)->IsAvailable();
    }
};
const PopupEntry::Register<PermanentPackEntry> permanentPack;

} // namespace
