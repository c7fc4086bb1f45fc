#pragma once
#include "economy/offers/strategy/YmGiftConfig.h"
#include "economy/offers/strategy/YmRecordHelper.h"
#include "foundation/core/YmSingleton.h"

#include <filesystem>
#include <map>

// An offer that runs.
struct DGift {
    int id = 0, lv = 0; // its row; the tier of a special offer
    DateTime exp;       // its end; a pack that ends the ads has none
};

// Chooses offers by what the player has paid and seen. It knows only its table, its save file and what it is told.
// A special offer runs for a while, and after a pause the next is drawn: a tier up for who pays, a tier down after a week without.
class YmGiftManagerSDK : public YmSingleton<YmGiftManagerSDK> {
public:
    using Kind = Enum_YmGiftConfig_t;

    void Init(std::string_view jsonAssets, DateTime now, bool debugMode, std::filesystem::path savefile = {}); // none: in the save folder

    // Asking may draw an offer and start its window; who asks next gets the same.
    std::vector<DGift> GetActiveGiftConfigList(int worldId, int kitchenId, int levelId, DateTime now, Kind giftType);
    void PaySuccess(int worldId, int kitchenId, int levelId, int ammount, int giftId, DateTime now);
    std::vector<DGift> GetActiveGiftConfigList_Debug_限时特惠(DateTime now); // the next row of the tier takes the offer's place

    const YmRecordHelper* Record() const { return m_YmRecordHelper ? &*m_YmRecordHelper : nullptr; }
    YmRecordHelper& GetRecordHelper(DateTime now); // loads it first when it is absent
    void ForgetRecord() { m_YmRecordHelper.reset(); }

private:
    using Rows = std::vector<const YmGiftConfig*>;
    struct Asker {
        int world, kitchen, level;
        DateTime now;
    };

    bool m_DebugMode = false;
    YmGiftConfigHelper m_GiftConfigData;
    std::map<Kind, Rows> CachedGiftConfig;
    std::optional<YmRecordHelper> m_YmRecordHelper;
    std::filesystem::path m_SaveFile;

    const YmGiftConfig* RowOf(int id) const;
    Rows OpenRows(Kind kind, const Asker& asker);
    std::vector<DGift> NovicePacks(const Asker& asker);
    std::vector<DGift> RemoveAdsPacks(const Asker& asker);

    std::optional<DGift> SpecialOffer(const Asker& asker);
    std::optional<DGift> OfferAfterPurchase(const Asker& asker);
    std::optional<DGift> OfferAfterPause(const Asker& asker);
    std::optional<DGift> FirstOffer(const Asker& asker);
    DGift Begin(const YmGiftConfig& row, DateTime now);
    const YmGiftConfig* GetGift_限时特惠_Lv(const Asker& asker); // draws one of the current tier
    void Retier(DateTime now);

    std::filesystem::path SaveFile() const;
    void LoadData(DateTime now);
    void SaveData() const;
    template <class... Args>
    std::nullopt_t Explain(fmt::format_string<Args...> why, Args&&... args) const; // that there is no offer, in debug mode
};
