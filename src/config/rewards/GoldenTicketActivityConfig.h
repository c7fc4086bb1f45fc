#pragma once
#include "foundation/tables/Table.h"

// Which pass runs in a month.
struct GoldenTicketActivityConfig {
    int id = 0;
    int month = 0;
    int acitivtyId = 0;
    void Describe(Fields& f) { f("id", &id), f("month", &month), f("acitivtyId", &acitivtyId); }
};
