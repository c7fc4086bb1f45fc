#pragma once
#include "platform/phone/YmBaseSDKManager.h"

#include <sstream>

// An order as the main save keeps it: its product, its id, and the account that has bought it. What a guest has bought is nobody's yet.
struct PaidOrder {
    static constexpr std::string_view Delivered = "DeliveredOrder_";
    static constexpr std::string_view Owed = "OwedOrder_"; // in a save that this one has replaced, and yet to be delivered to its buyer

    std::string product, id, buyer;

    explicit PaidOrder(const std::string& text) { std::istringstream(text) >> product >> id >> buyer; }
    static std::string Text(const std::string& product, const std::string& id) { return fmt::format("{} {} {}", product, id, Account()); }

    // Short enough for a key of the save, however long the store's id is.
    static std::string Key(std::string_view keys, std::string_view id) {
        std::uint64_t hash = 14695981039346656037u;
        for (char c : id) hash = (hash ^ std::uint8_t(c)) * 1099511628211u;
        return fmt::format("{}{:016x}", keys, hash);
    }

    static std::string Account() { // that is signed in; empty: a guest plays
        auto& phone = YmBaseSDKManager::Instance();
        return phone.IsSocialAccount() ? phone.GetArchiveId() : "";
    }
    static bool IsOurs(const std::string& buyer) { return buyer.empty() || buyer == Account(); }
};
