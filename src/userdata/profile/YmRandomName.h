#pragma once
#include "config/game/CDRN.h"
#include "foundation/core/YmSingleton.h"

// Nicknames, for rivals and for a player who hasn't chosen one. The lists are empty until `Init`.
class YmRandomName : public YmSingleton<YmRandomName> {
public:
    using Names = std::vector<CDRN>;

    void Init(std::optional<std::string> data = {}); // none: the game's own table

    const Names& CN_User() const { return m_List_CN_User; }
    const Names& CN_AI() const { return m_List_CN_AI; }
    const Names& EN_User() const { return m_List_EN_User; } // all languages but Chinese
    const Names& EN_AI() const { return m_List_EN_AI; }
    const Names& Users() const; // those of this store's channel

    const CDRN* GetRandom_User() const { return GetRandomCDRN(m_List_EN_User); }
    const CDRN* GetRandom_User_CN() const { return GetRandomCDRN(m_List_CN_User); }
    Names GetRandom_AI(int count) const { return GetRandomList(count, m_List_EN_AI); }
    Names GetRandom_AI_CN(int count) const { return GetRandomList(count, m_List_CN_AI); }

    static const CDRN* GetRandomCDRN(const Names& sourceList);      // none of an empty list
    static Names GetRandomList(int count, const Names& sourceList); // all different, if the list has more than that

private:
    Table<CDRN> m_Table;
    Names m_List_CN_User, m_List_CN_AI, m_List_EN_User, m_List_EN_AI;
};
