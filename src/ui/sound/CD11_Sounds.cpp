/*
 * Indexes the rows by gt_enum through pointers into the caller's vector, which must stay unchanged
 * while the cache is in use.
 */
#include "ui/sound/CD11_Sounds.h"

#include "engine/core/Log.h"

void CD11_Sounds_Helper::CacheData(const std::vector<CD11_Sounds>& rows) {
    m_Cached_CD11_Sounds.clear();
    for (const CD11_Sounds& row : rows)
        if (auto [cached, isNew] = m_Cached_CD11_Sounds.emplace(row.gt_enum, &row); !isNew)
            Log::Error("音效资源ID重复！{},GT:{} -> {},GT:{}", row.id, int(row.gt_enum), cached->second->id, int(cached->second->gt_enum));
}
