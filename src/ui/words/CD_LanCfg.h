#pragma once
#include "foundation/tables/Table.h"

#include <unordered_map>

// A text in one language.
struct CD_LanCfg {
    int id = 0, oldid = 0;
    std::string lan;
    void Describe(Fields& f) { f("id", &id), f("oldid", &oldid), f("lan", &lan); }

    class Helper;
};

class CD_LanCfg::Helper : public Table<CD_LanCfg> {
public:
    static Helper& DataInstance();
    void CacheLanCfg(std::string_view fileName);    // the texts from now on; the first of an id wins
    void CacheAddLanCfg(std::string_view fileName); // those of a further file join them
    void ClearData() { m_LanguageCfg.clear(); }
    std::string GetStringById(int id) const; // "Lan_12" where there is none

private:
    std::unordered_map<int, std::string> m_LanguageCfg;
};
