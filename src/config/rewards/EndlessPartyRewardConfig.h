#pragma once
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

struct ShopDataConfig;

// A step of a reward track. Some steps have to be bought.
struct EndlessPartyRewardConfig {
    int id = 0;
    int index = 0, phase = 0; // place on the track
    int coin = 0, diamond = 0, goldenTicketScore = 0;
    std::string props;
    int boxLevel = 0;
    std::string ref_product_id; // empty: the step is free
    void Describe(Fields& f);

    ItemList PropsDictionary; // props
    void Derive();

    ShopDataConfig* GetRefShopDataConfig() const; // none for a free step
    bool IsUnlocked() const;
};
