// The two packs of a season, in one of two price tiers. The dear ones bring the theme's avatar.
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "economy/offers/OfferPopup.h"
#include "economy/shop/ProductFamily.h"
#include "engine/scene/Scene.h"
#include "ui/dialogs/Entrance.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

bool IsHigh(const ShopDataConfig& pack) { return std::ranges::count(SeasonActivityDataManager::HighPacks, pack.id); }

// Its template has the cards of both tiers.
class SeasonActivityDoublePackPopup final : public OfferPopup {
    DIALOG(SeasonActivityDoublePackPopup, "Assets/Kitchen/Act_Season/map/Prefab/Season_SavoraFair/DoublePackPopup.prefab",
           "Assets/Kitchen/Act_Season/map/Prefab/Season_BlueOcean/DoublePackPopup.prefab")
    Child<Animator> _animator{this, ""};
    Child<Node> _particleNode{this, "Bg/eff_note", MayMiss};

    void OnConfig() override {
        OfferPopup::OnConfig();
        OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    }
    void OnAnimationIn() override {
        PlayEntrance(this, *_animator, "Dual_Pack_in").Forget();
        if (_particleNode) _particleNode->SetActive(true);
    }

    std::string Page() const override { return "SeasonActivityDoublePackPopup"; }
    const ShopDataConfig* ProductOf(PackView& card) override {
        const ShopDataConfig* pack = OfferPopup::ProductOf(card);
        return pack && IsHigh(*pack) == Season().NeedShowHighPricePack() ? pack : nullptr;
    }
};

class SeasonDoublePack final : public PopupEntry, public ProductFamily {
    static std::string Key(const PopupDataConfig& row, std::string_view file) {
        return SeasonTheme::Key(SeasonTheme::OfRow(row.resourceName)->name, file);
    }

    bool Serves(std::string_view name) const override { return SeasonTheme::OfRow(name) && !SeasonTheme::Named(name); }
    bool InDateWindow(const PopupDataConfig& row) const override { return SeasonActivityDataManager::InDates(row); }
    void TurnRound(PopupDataConfig& row) override {
        if (InDateWindow(row)) PopupEntry::TurnRound(row); // it is never marked finished
    }
    std::string PopupKey(const PopupDataConfig& row) const override { return Key(row, "DoublePackPopup"); }
    std::string IconKey(const PopupDataConfig& row) const override { return Key(row, "DoublePackFloatItem"); }
    float Discount(const PopupDataConfig&) const override {
        const auto packs = Season().GetDisplayedDoublePacks();
        return packs.empty() ? 0 : packs[0]->discount;
    }

    bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const override {
        if (Season().Holds(row) && Season().m_Season.packsBought) return false;
        if (!Season().Holds(row) && Scene::Find<SeasonActivityMapScene>()) return false; // the scene of an earlier season keeps its data
        return PopupEntry::IsAvailable(row, countsLevels);
    }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        co_await Season().Join(row);
        if (Season().Holds(row)) co_await PopupBase::Show<SeasonActivityDoublePackPopup>(row, automatic);
    }

    // ---- its products
    bool Sells(const ShopDataConfig& product) const override {
        return product.product_id_internal.starts_with(SeasonActivityDataManager::PackProducts);
    }

    std::optional<Reward> Goods(const ShopDataConfig& pack) override {
        Reward goods = pack.OwnGoods();
        if (IsHigh(pack)) goods.avatars = Season().GetHighPricePackAvatarReward();
        return goods;
    }

    void OnDelivered(const ShopDataConfig&, bool) override {
        if (Season().GetDisplayedDoublePacks().empty()) Season().m_Season.packsBought = true;
        AllOrNothing::Afterwards(RebuildIcons);
    }
};
const PopupEntry::Register<SeasonDoublePack> doublePack;

} // namespace
