/*
 * Decides whether a pack can be sold today and builds the asset paths of its page and icon. Derive
 * turns the weekday text into a bit mask, which is tested against the current time at each asking.
 */
#include "economy/offers/weekendbasket/PermanentPackConfig.h"

#include "economy/calendar/Stamps.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/core/Log.h"
#include "platform/clock/YmTimeSystem.h"

void PermanentPackConfig::Describe(Fields& f) {
    f("id", &id), f("ref_product_id", &ref_product_id), f("resourceName", &resourceName), f("floatResourceName", &floatResourceName);
    f("adt", &adt);
}

void PermanentPackConfig::Derive() {
    for (const std::string& word : ReadNames(adt)) {
        // Both 0 and 7 set bit 0, so "6,7" sets bits 6 and 0. Numbers outside 0 to 7 are skipped
        // without a log.
        auto day = ReadNumber(word);
        if (!day) Log::Error("PermanentPackConfig row {}: \"{}\" is no weekday", id, word);
        else if (*day >= 0 && *day <= 7) m_Weekdays |= 1u << *day % 7;
    }
}

bool PermanentPackConfig::IsAvailable() const {
    const ShopDataConfig* product = ShopDataManager::Instance().GetProductByProductID(ref_product_id);
    // A product the shop doesn't know counts as not bought.
    return !(product && product->IsPurchased()) && IsAvailableWeekDay();
}

bool PermanentPackConfig::IsAvailableWeekDay() const { return adt.empty() || Stamps::IsOn(m_Weekdays, YmTimeSystem::GetTimeStamp()); }

std::string PermanentPackConfig::PageKey() const {
    return fmt::format("Assets/Kitchen/UI_Pub/Prefab/PermanentPack/{}.prefab", resourceName);
}
std::string PermanentPackConfig::IconKey(const std::string& floatResourceName) {
    return fmt::format("Assets/Kitchen/UI_Float/Prefab/items/{}.prefab", floatResourceName);
}
