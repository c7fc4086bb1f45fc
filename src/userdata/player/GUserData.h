#pragma once
#include "config/game/Player.h"
#include "engine/core/Subscription.h"
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "ui/StoredSettings.h"
#include "userdata/saves/BoughtTime.h"
#include "userdata/saves/SaveStore.h"

#include <map>

// A balance of the player's that has just been saved.
struct BalanceChange {
    Enum_CD0_GConfig_k key;
    int sub;    // the world of coins, the item of a stock
    int change; // as it was asked for; 0 when the value was set outright
    int before, after;
};

// The player's main save, "ud.ndb": balances, items, boosters and lives. Values are addressed by a global parameter and up
// to two sub-ids; the parameter's table gives what a new player has. Everything is in the file when a call returns.
class GUserData final : public SaveStore, public YmSingleton<GUserData>, public PlayerSave, public StoredSettings {
public:
    using Key = Enum_CD0_GConfig_k;
    using Item = Enum_CD0_GConfig_data;

    GUserData();
    YmKVDataBase* GetDataBase() override { return SaveStore::GetDataBase(); }

    // ---- values of parameters. Adding never goes below 0.
    int GetConfigValueIntP1(Key key, int defaultvalue = 0) const;
    void SetConfigValueIntP1(Key key, int value, bool saveToDB = true);
    void AddConfigValueIntP1(Key key, int value, bool saveToDB = true);
    int GetConfigValueIntP2(Key key, int p1, int defaultvalue = 0) override;
    void SetConfigValueIntP2(Key key, int p1, int value, bool saveToDB = true);
    void AddConfigValueIntP2(Key key, int p1, int value, bool saveToDB = true);
    int GetConfigValueIntP3(Key key, int p1, int p2, int defaultvalue = 0);
    void SetConfigValueIntP3(Key key, int p1, int p2, int value, bool saveToDB = true);
    void AddConfigValueIntP3(Key key, int p1, int p2, int value, bool saveToDB = true);
    std::string GetConfigValueStringP1(Key key) const;
    std::string GetConfigValueStringP1_OnlySave(Key key) override; // never what the table says
    void SetConfigValueStringP1(Key key, const std::string& text, bool saveToDB = true) override;
    static void DeleteKeyP1(YmKVDataBase& from, Key key);
    static void DeleteKeyP2(YmKVDataBase& from, Key key, int p1);
    static void DeleteKeyP3(YmKVDataBase& from, Key key, int p1, int p2);
    static void DeleteKeyByPrefix(YmKVDataBase& from, std::string_view start) { from.DeleteAll(start); }
    Listeners<const BalanceChange&>& OnBalanceChanged() { return m_OnBalanceChanged; }

    // ---- who plays, and what they did once
    std::string GetGUID();
    bool IsInterstitialRemoved() { return GetDataBase()->ReadBool("KEY_REMOVE_INTERSTITIAL"); }
    void RemoveInterstitial();
    bool PlayedStartVideo() { return GetDataBase()->ReadBool("_PlayedStartVideo"); }
    void SetPlayedStartVideo(bool played) { GetDataBase()->WriteBool("_PlayedStartVideo", played); }
    void UpdateLastPurchaseTime(DateTime time) { GetDataBase()->WriteString("KEY_LAST_PURCHASE_TIMESTAMP", time.Text()); }
    DateTime GetLastPurchaseDateTime();              // tick 0 when there was none
    static bool CanShowDebugView() { return false; } // whatever is saved
    void SetCanShowDebugView(bool can) { GetDataBase()->WriteBool("KEY_SHOW_DEBUG_VIEW", can); }
    bool IsDebugIntersititialEnabled() { return GetDataBase()->ReadBool("KEY_ENABLE_DEBUG_INTERSTITIAL"); }
    void SetEnableDebugIntersititial(bool enable) { GetDataBase()->WriteBool("KEY_ENABLE_DEBUG_INTERSTITIAL", enable); }
    bool IsStarCheckEnable() { return GetDataBase()->ReadBool("KEY_ENABLE_STARCHECK", true); }
    void SetEnableStarCheck(bool enable) { GetDataBase()->WriteBool("KEY_ENABLE_STARCHECK", enable); }
    static bool IsOneKeyPurchaseEnable() { return false; } // whatever is saved
    void SetEnableOneKeyPurchase(bool enable) { GetDataBase()->WriteBool("KEY_ENABLE_ONEKEYPURCHASE", enable); }
    int GetUnlockedMapKitchenID() { return GetDataBase()->ReadInt("_MapKitchenID", 10001); }
    void SetUnlockedMapKitchenID(int regionId) { GetDataBase()->WriteInt("_MapKitchenID", regionId); }
    int GetCurrentUnlockdFightKitchen() { return GetDataBase()->ReadInt("UnlockFightKitchen"); }
    void SetCurrentUnlockdFightKitchen(int kitchenId) { GetDataBase()->WriteInt("UnlockFightKitchen", kitchenId); }

    // ---- items and boosters; the table `Booster` knows their forms
    int GetItemCount(Item item) { return GetConfigValueIntP2(Key::S_道具数量, int(item)); }
    void AddItemCount(Item item, int count) { AddConfigValueIntP2(Key::S_道具数量, int(item), count); }
    static bool IsBaseItem(Item item);       // one of the four boosters, as it lies in stock
    static bool IsBufItem(Item item);        // a timed form
    static Item GetRealItemEnum(Item item);  // the booster of a form
    static Item GetItemUnlimited(Item item); // its unlimited form, else the item itself
    static bool IsItemUnlock(Item item);     // reached on the map
    int GetItemState(Item item) const;       // 1 and more: as it was set; -1: its kitchen and level are reached
    void SetItemUnlock(Item item, int state) { SetConfigValueIntP2(Key::S_道具状态, int(item), state); }

    // Seconds of a timed form; any other item goes to its unlimited period.
    void AddItemBuf(Item item, int seconds);
    void SetItemBuff(Item item, int seconds);
    int GetItemBufSeconds(Item item);
    std::vector<Item> GetItemBufList(); // timed forms with seconds left
    void ClearItemBufList();

    // Unlimited periods add up to 20 hours. Without a network they wait for a phone whose clock was turned back.
    void AddItemUnlimited(Item item, int seconds);
    void SetItemUnlimited(Item item, int seconds);
    DateTime GetItemUnlimitedDateTime(Item item) const;           // its end; UnlimitedItemTime when none runs
    bool HaveItemUnlimited(Item item, bool uiMode = false) const; // a booster in play works 5 seconds longer than is shown
    std::vector<Item> GetItemUnlimitedList();
    void ClearItemUnlimitedById(Item unlimited);
    static const DateTime UnlimitedItemTime; // from which their stamps count

    // ---- thew, the lives that levels cost. A started level reserves one until its end is settled.
    int MaxThewValue() const;
    int GetMaxThewNumber() const { return MaxThewValue(); }
    int GetThew() const { return GetConfigValueIntP1(Key::S_体力); }
    bool IsThewFull() const { return GetThew() - GetTempThewCostValue() >= MaxThewValue(); }
    bool HaveEnoughIthewToPlay() const { return IsIthewInInfinite() || GetThew() - GetTempThewCostValue() > 0; }
    void SetCurrentThewValue(int thew); // ignored outside 0 to the most
    void SetFullIthew() { SetConfigValueIntP1(Key::S_体力, MaxThewValue()); }
    void CostIthew(int value); // by the event that the booking service hears
    int GetTempThewCostValue() const { return File().ReadInt("KEY_TEMP_THEW_COST_VALUE"); }
    void IncreaseTempThewCostValue();
    void SubtractTempThewCostValue();
    void ClearTempThewCostValue() { GetDataBase()->Delete("KEY_TEMP_THEW_COST_VALUE"); }

    // ---- infinite thew
    bool IsIthewInInfinite() const { return GetIthewTimeSeconds() > 0; }
    int GetIthewTimeSeconds() const;
    void AddIthewTime(int seconds, bool fromPurchase);
    std::int64_t GetInfiniteRefreshTimeStamp() const;
    void SetPurchaseUlimitedThewStatus(bool bought) { GetDataBase()->WriteBool("PurchaseuUlimitedThew", bought); }
    bool GetPurchaseuUlimitedThewStatus() const { return File().ReadBool("PurchaseuUlimitedThew"); }

    // Once a second, and only by a settled clock: unlimited items and infinite thew that are over go.
    void EndWhatIsOver();

    static std::unique_ptr<GUserData> ReadFromMemory(std::string image) { return FromMemory<GUserData>(std::move(image)); }
    static bool WriteFileFromMemory(std::string_view image);

    // ---- for tables that ask about the player
    int GetUpgradeStar(int world, int kitchen, int upgrade) override;
    bool GetKitchenUpgradeAll(int world, int kitchen) override;

private:
    struct Id { // of a value: a parameter and its sub-ids
        int key, p1 = 0, p2 = 0;
        int parts = 1;
        bool operator==(const Id&) const = default;
        std::string Text() const; // "k.119102,p1.109141"
    };
    struct IdHash {
        size_t operator()(const Id& id) const {
            return (size_t(id.key) * 31 + size_t(id.p1)) * 1'000'003 + size_t(id.p2) * 7 + size_t(id.parts);
        }
    };
    struct Value {
        int number = 0;
        std::string text;
    };
    struct Period {
        BoughtTime time;
        int localEnd = 0; // the stamp in the save that it stands for
    };
    mutable std::unordered_map<Id, Value, IdHash> m_Values; // as the file and the table have them
    mutable std::map<int, Period> m_Periods;                // by unlimited item, or by the parameter of infinite thew
    Listeners<const BalanceChange&> m_OnBalanceChanged;

    void Forget() override;
    const YmKVDataBase& File() const { return *const_cast<GUserData*>(this)->GetDataBase(); } // opens when first used
    const Value* Stored(const Id& id, bool text = false) const;                               // remembered or in the file
    int Get(const Id& id, int defaultvalue) const;
    void Set(const Id& id, int value, bool save);
    void Add(const Id& id, int change, bool save);

    BoughtTime Bought(int id, int localEnd, std::int64_t left, std::int64_t sinceSeen) const;
    void SaveBought(int id, int localEnd, const BoughtTime& time);
    BoughtTime Unlimited(Item unlimited) const;
    void StartUnlimited(Item unlimited, std::int64_t seconds);
    BoughtTime InfiniteThew() const;
    bool SeeBought(int id, BoughtTime time); // true: it has just ended
};
