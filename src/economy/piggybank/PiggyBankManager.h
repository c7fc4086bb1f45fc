#pragma once
#include "economy/services/PiggyJar.h"
#include "foundation/core/YmSingleton.h"

class PopupDataConfig;
struct ShopDataConfig;

// The jar: wins drop diamonds into it, and from 300 on they can be bought. It empties four days after its first diamond, at the earliest.
class PiggyBankManager final : public SingleTon<PiggyBankManager>, public PiggyJar {
public:
    static constexpr int GetDiamondPurchaseTarget() { return 300; }
    static constexpr int GetMaxDiamondCount() { return 450; }

    static ShopDataConfig* GetCurrentAvailableShopData();
    static std::string GetCurrentPriceString();
    static PopupDataConfig* Row();

    bool TakesPart() const override;
    bool ConllectDiamondAvailable() const; // once the player has seen what it is
    int GetCurrentStorageDiamond() const override;
    int Capacity() const override { return GetMaxDiamondCount(); }
    bool IsPiggyBankFull() const override { return GetCurrentStorageDiamond() >= Capacity(); }
    void IncreaseDiamond(int count) override;
    void SetPiggyBankFinished(); // empty, and its row rests until the next round
    void UpdateView() override;

    // ---- its popup has been seen with so many
    bool IsPurchaseableDisplayed() const;
    bool IsMaxCapacityDisplayed() const;
    void SetPurchaseableDisplayed(bool displayed);
    void SetMaxCapacityDisplayed(bool displayed);

private:
    static bool IsOver();
};
