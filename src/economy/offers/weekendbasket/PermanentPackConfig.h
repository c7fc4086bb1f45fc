#pragma once
#include "engine/scene/Fields.h"

// A pack of the Weekend Basket: on offer on its weekdays, until it is bought.
struct PermanentPackConfig {
    int id = 0;
    std::string ref_product_id;
    std::string resourceName, floatResourceName; // its page; the icon while it is the first on offer
    std::string adt;                             // weekdays: "6,7", where 1 is Monday; empty: every day
    void Describe(Fields& f);

    unsigned m_Weekdays = 0;
    void Derive();
    PermanentPackConfig Clone() const { return *this; }

    bool IsAvailable() const;
    bool IsAvailableWeekDay() const;
    std::string PageKey() const;
    static std::string IconKey(const std::string& floatResourceName);
};
