/*
 * Turns a table row's raw fields into what the offer code asks for: its kind as an enum, and its
 * starting place as three numbers.
 */
#include "economy/offers/strategy/YmGiftConfig.h"

#include "foundation/core/Lists.h"

#include <sstream>

void YmGiftConfig::Describe(Fields& f) {
    f("id", &id), f("t", &t), f("l", &l), f("a", &a), f("lv", &lv), f("cd1", &cd1), f("cd2", &cd2), f("cd3", &cd3);
}

void YmGiftConfig::Derive() {
    t_enum = Enum_YmGiftConfig_t(t);
    ParseLvId();
}

void YmGiftConfig::ParseLvId() {
    // Without exactly two dashes the three numbers stay 0, which IsOpenAt accepts from world 1 on.
    if (std::ranges::count(lv, '-') != 2) return;
    std::istringstream parts(lv);
    for (int* field : {&m_WorldId, &m_KitchenId, &m_levelId})
        if (std::string part; std::getline(parts, part, '-')) *field = ReadNumber(part).value_or(*field);
}

bool YmGiftConfig::IsOpenAt(int world, int kitchen, int level) const {
    return m_WorldId < world || m_KitchenId < kitchen || (m_WorldId == world && m_KitchenId == kitchen && m_levelId <= level);
}
