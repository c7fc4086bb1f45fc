/*
 * Stores the stack count of a food's view and switches its node on, with an effect on request.
 */
#include "level/Ym_MonoFood.h"

#include "engine/Fields.h"
#include "engine/Node.h"

void Ym_MonoFood::Describe(Fields& f) { f("Stackable", &Stackable); }

void Ym_MonoFood::Init(const std::vector<int>&) {}

void Ym_MonoFood::Show(int count, bool, bool effect) {
    StackCount = count;
    Init({});
    GetNode()->SetActive(true);
    if (effect) PlayEffect("eff_star4");
}

void Ym_MonoFood::PlayEffect(std::string_view) {}
