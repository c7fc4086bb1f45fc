#include "config/game/AvatarConfig.h"

#include "config/game/Player.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "foundation/core/Lists.h"
#include "foundation/saves/YmKVDataBase.h"

namespace {

// Keys in the main save, each followed by the id.
constexpr std::string_view unlocked = "AvatarUnlockedPrefix", viewed = "AvatarViewedPrefix", unlockTime = "AvatarUnlockedTimestampKey";

std::string SaveKey(std::string_view prefix, const AvatarConfig& avatar) { return fmt::format("{}{}", prefix, avatar.id); }

YmKVDataBase* Save() {
    PlayerSave* save = Service<PlayerSave>::Get();
    return save ? save->GetDataBase() : nullptr;
}

DateTime Now(bool network) {
    PlayerClock* clock = Service<PlayerClock>::Get();
    return clock ? clock->GetCurrentDateTime(network) : DateTime();
}

const DateTime epoch(1970, 1, 1, 0, 0, 0, DateTime::Zone::Local); // stored seconds count from here, in local time

} // namespace

std::string AvatarConfig::PictureOf(int id) {
    return fmt::format("Assets/Kitchen/UI_Pub/Sprites/setting/{}/{}.png", id < FirstFrame ? "icon" : "frame", id);
}

bool AvatarConfig::IsUnlocked() const {
    if (UnlockType_enum == Enum_AvatarConfig_UnlockType::免费) return true;
    YmKVDataBase* save = Save();
    if (!save) return false;
    if (!save->ReadBool(SaveKey(unlocked, *this))) {
        if (UnlockType_enum != Enum_AvatarConfig_UnlockType::关卡解锁 || !IsInAvailableLevel()) return false;
        Unlock();
    }
    if (PurchaseResetType_enum == Enum_AvatarConfig_PurchaseResetType::无) return true;
    if (!save->ReadLong(SaveKey(unlockTime, *this))) {
        save->WriteBool(SaveKey(unlocked, *this), false);
        return false;
    }
    if (PurchaseResetType_enum != Enum_AvatarConfig_PurchaseResetType::每月1号0点重置) return true;
    DateTime then = GetAvatarUnlockedDateTime(), now = Now(true);
    if (then.Year() == now.Year() && then.Month() == now.Month()) return true;
    save->WriteBool(SaveKey(unlocked, *this), false);
    save->Delete(SaveKey(unlockTime, *this));
    return false;
}

void AvatarConfig::Unlock() const {
    if (YmKVDataBase* save = Save()) save->WriteBool(SaveKey(unlocked, *this), true);
    UpdateAvatarUnlockedDateTime();
}

void AvatarConfig::UpdateAvatarUnlockedDateTime() const {
    if (YmKVDataBase* save = Save()) save->WriteLong(SaveKey(unlockTime, *this), std::int64_t((Now(false) - epoch).TotalSeconds()));
}

DateTime AvatarConfig::GetAvatarUnlockedDateTime() const {
    YmKVDataBase* save = Save();
    return epoch.AddSeconds(save ? double(save->ReadLong(SaveKey(unlockTime, *this))) : 0);
}

bool AvatarConfig::IsViewed() const {
    YmKVDataBase* save = Save();
    return UnlockType_enum == Enum_AvatarConfig_UnlockType::免费 || (save && save->ReadBool(SaveKey(viewed, *this)));
}

void AvatarConfig::SetViewed() const {
    if (YmKVDataBase* save = Save()) save->WriteBool(SaveKey(viewed, *this), true);
}

bool AvatarConfig::isCurrencyLock() const {
    return UnlockType_enum == Enum_AvatarConfig_UnlockType::金币解锁 || UnlockType_enum == Enum_AvatarConfig_UnlockType::钻石解锁;
}

bool AvatarConfig::IsInAvailableLevel() const {
    if (level.empty()) return false;
    size_t line = level.find('-');
    auto number = ReadNumber(std::string_view(level).substr(0, line));
    auto stars = line == level.npos ? std::nullopt : ReadNumber(std::string_view(level).substr(line + 1));
    if (!number || !stars) {
        Log::Error("AvatarConfig row {}: level \"{}\" is no level with its stars", id, level);
        return false;
    }
    PlayerMap* map = Service<PlayerMap>::Get();
    return map && map->GetLatestGlobalLevel() >= std::pair(*number, *stars);
}

bool AvatarConfig::IsInAvailableDate() const {
    if ((availableDate.empty() && expireDate.empty()) || IsUnlocked()) return true;
    DateTime now = Now(false);
    for (const std::string* text : {&availableDate, &expireDate}) {
        if (text->empty()) continue;
        auto day = DateTime::Parse(*text, "yyyyMMdd", DateTime::Zone::Local);
        if (!day) {
            Log::Error("AvatarConfig row {}: \"{}\" is no day", id, *text);
            return false;
        }
        if (text == &availableDate ? now < *day : now > day->AddDays(1)) return false;
    }
    return true;
}
