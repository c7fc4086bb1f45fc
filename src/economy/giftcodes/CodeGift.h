#pragma once
#include "economy/booking/Reward.h"
#include "engine/scene/Fields.h"
#include "userdata/player/Progress.h"

struct ShopDataConfig;

// One entry of a gift code's list, as the server sends it.
struct CDItem {
    enum class CDItemType {
        Product = 1, // its id in the store
        Props,       // "109101_2,109123_5"
        Diamod,      // "50"
        Coin,        // "1_500": world, coins
        Progress,    // "1_3_5" or "1_3_5_2": world, kitchen, level, stars
        Avatar,      // "8011,8012"
    };
    int type = 0;
    std::string data;

    CDItemType ItemType() const { return CDItemType(type); }
    void Describe(Fields& f) { f("type", &type), f("data", &data); }
};

// What a code's list comes to. What makes no sense is logged and left out.
struct CodeGift {
    Reward reward;
    std::vector<ShopDataConfig*> owned; // products that count as bought from now on
    std::vector<MapPlace> jumps;

    void Add(const CDItem& item);

private:
    bool AddProduct(std::string_view productId);
    bool AddProps(std::string_view pairs);
    bool AddAvatars(std::string_view ids);
};
