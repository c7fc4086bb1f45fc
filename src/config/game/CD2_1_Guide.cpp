#include "config/game/CD2_1_Guide.h"

void CD2_1_Guide::Describe(Fields& f) {
    f("id", &id), f("gi", &gi_enum), f("gt", &gt_enum), f("text", &text).To("text"), f("s", &s), f("si", &si);
    f("fa", &fa_enum), f("b", &b_enum), f("ht", &ht_enum), f("c", &c_enum);
}

void CD2_1_Guide_Helper::CacheData(const std::vector<CD2_1_Guide>& rows) {
    data = &rows;
    m_Cached_CD10_Guide.clear();
    for (const CD2_1_Guide& row : rows) m_Cached_CD10_Guide.emplace(row.gt_enum, &row);
}
