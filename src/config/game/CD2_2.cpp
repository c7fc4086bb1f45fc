#include "config/game/CD2_2.h"

#include "engine/core/Service.h"
#include "engine/core/Words.h"
#include "foundation/core/Lists.h"

void CD2_2::Describe(Fields& f) {
    f("id", &id), f("rid", &rid).To("text"), f("hid", &hid), f("sid", &sid).To("text"), f("d", &d_enum), f("sl", &sl), f("st", &st_enum);
    f("p1", &p1), f("p2", &p2), f("p3", &p3), f("p4", &p4), f("p5", &p5);
}

void CD2_2::Derive() {
    const auto parts = Pieces(sl, '_');
    auto part = [&](std::size_t i) { return i < parts.size() ? ReadNumber(parts[i]).value_or(0) : 0; };
    m_WorldId = part(0), m_KitchenId = part(1), m_Level = part(2);
}

CD2_2::Helper& CD2_2::Helper::DataInstance() { return Instances::Of<Helper>(); }

const std::vector<const CD2_2*>* CD2_2::Helper::GetConfig(int world, int kitchen, int level) const {
    auto found = m_Cfg.find({world, kitchen, level});
    return found == m_Cfg.end() ? nullptr : &found->second;
}

// A dialogue belongs to the level that its first row names. Of two for one level the first is told.
void CD2_2::Helper::CacheData() {
    m_Cfg.clear();
    std::vector<const CD2_2*>* dialogue = nullptr;
    int current = 0;
    for (const CD2_2& row : data) {
        if (row.id != current) {
            auto [entry, isNew] = m_Cfg.try_emplace({row.m_WorldId, row.m_KitchenId, row.m_Level});
            dialogue = isNew ? &entry->second : nullptr;
            current = row.id;
        }
        if (dialogue) dialogue->push_back(&row);
    }
}
