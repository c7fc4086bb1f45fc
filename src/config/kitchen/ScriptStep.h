#pragma once
#include "foundation/tables/Table.h"

// What a device script comes to, told like a recipe: a row of a kitchen's `CD/steps.json`.
// The game never reads it; the bot and the content check do.
struct ScriptStep {
    int id = 0;
    int by = 0;               // the device whose script it is
    int tap = 0;              // 1: a tap on that device starts it; 0: it starts by itself
    int takes = 0, units = 1; // the food that it uses up, if any
    int via = 0;              // the food that cooks meanwhile, if any
    int gives = 0, count = 1;
    int on = 0; // the device where that lies then

    void Describe(Fields& f) {
        f("id", &id), f("by", &by).To("device"), f("tap", &tap), f("takes", &takes).To("food"), f("units", &units);
        f("via", &via).To("food"), f("gives", &gives).To("food"), f("count", &count), f("on", &on).To("device");
    }
};
