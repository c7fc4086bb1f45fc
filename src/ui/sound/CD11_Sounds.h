#pragma once
#include "foundation/core/YmSingleton.h"
#include "foundation/tables/Enum_CD11_Sounds_gt.h"
#include "foundation/tables/Table.h"

#include <unordered_map>

// Which clip plays for a sound.
struct CD11_Sounds {
    int id = 0;
    std::string res; // the clip's file
    Enum_CD11_Sounds_gt gt_enum{};
    int l = 0;
    void Describe(Fields& f) { f("id", &id), f("res", &res).To("clip"), f("gt", &gt_enum), f("l", &l); }
};

class CD11_Sounds_Helper : public YmSingleton<CD11_Sounds_Helper> {
public:
    void CacheData(const std::vector<CD11_Sounds>& rows); // the first row of a sound wins
    const CD11_Sounds* GetSounds(Enum_CD11_Sounds_gt sound) const { return FindRow(m_Cached_CD11_Sounds, sound); }
    void ClearData() { m_Cached_CD11_Sounds.clear(); }

private:
    std::unordered_map<Enum_CD11_Sounds_gt, const CD11_Sounds*> m_Cached_CD11_Sounds;
};
