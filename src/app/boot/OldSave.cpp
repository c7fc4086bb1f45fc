#include "app/boot/OldSave.h"

#include "economy/booking/Booking.h"
#include "engine/files/Files.h"
#include "foundation/core/YmDebug.h"
#include "foundation/saves/YmGameUserData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

namespace {
constexpr const char* RewardedKey = "KEY_OLD_VERSION_REWARDED";
constexpr const char *KitchenKey = "k.119010", *LevelKey = "k.119011", *PaidKey = "StatisticsPrefix_1_all_all_iap_pay";
constexpr int FirstKitchen = 10001, LastEarlyLevel = 2000020;

struct Gift {
    int diamonds = 0;
    bool noInterstitials = false;
};
constexpr Gift ForProgress{50, false}, ForPaying{250, true};

// By these few values, whatever has become of the others. None when nobody can tell.
std::optional<Gift> GiftFor(const Files::Path& file) {
    if (!std::filesystem::exists(file)) return Gift();
    auto bytes = Files::Read(file);
    auto old = YmKVDataBase::FromBytes(bytes.value_or(""));
    if (!old->HasKey(KitchenKey) && (!bytes || !YmKVDataBase::IsSound(*bytes))) {
        YmDebug::LogError("the old save can't be read");
        return std::nullopt;
    }
    if (!old->HasKey(KitchenKey) || (old->ReadInt(KitchenKey) <= FirstKitchen && old->ReadInt(LevelKey) <= LastEarlyLevel)) return Gift();
    return old->ReadBool(PaidKey) ? ForPaying : ForProgress;
}
} // namespace

bool OldSave::WasRewarded() { return MainSave().ReadBool(RewardedKey); }

std::optional<Receipt> OldSave::Settle() {
    Files::Path folder = YmGameUserData::gameOldVersionPersistentDataPath();
    if (!std::filesystem::exists(folder)) return std::nullopt;

    std::optional<Receipt> receipt;
    const std::optional<Gift> gift = WasRewarded() ? Gift() : GiftFor(folder / "ud.ndb");
    if (!gift) return std::nullopt; // the folder stays
    if (gift->diamonds > 0) {
        receipt = Booking::Give("old save", {.diamonds = gift->diamonds}, [&] {
            MainSave().WriteBool(RewardedKey, true);
            if (gift->noInterstitials) GUserData::Instance().RemoveInterstitial();
        });
        if (!receipt) return std::nullopt; // the disk refused: the next start tries again
    }
    YmGameUserData::ClearAllOldVersionDataFile();
    return receipt;
}
