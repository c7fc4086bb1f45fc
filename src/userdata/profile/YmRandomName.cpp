#include "userdata/profile/YmRandomName.h"

#include "engine/core/Random.h"
#include "foundation/tables/TextAsset.h"
#include "foundation/tables/YmGameConfigManager.h"

#include <set>

static const AssetKey namesKey("Assets/Kitchen/CD/CDRN.json");

void YmRandomName::Init(std::optional<std::string> data) {
    m_Table.LoadJsonFromString(data ? *data : TextAsset::Read(namesKey)->Text(), "CDRN");
    m_List_CN_User = m_List_CN_AI = m_List_EN_User = m_List_EN_AI = {};
    for (const CDRN& row : m_Table.data) {
        bool user = row.t_enum == Enum_CDRN_t::玩家;
        if (row.l_enum == Enum_CDRN_l::中文) (user ? m_List_CN_User : m_List_CN_AI).push_back(row);
        else (user ? m_List_EN_User : m_List_EN_AI).push_back(row);
    }
}

const YmRandomName::Names& YmRandomName::Users() const {
    return YmGameConfigManager::Instance().IsChannelCN() ? m_List_CN_User : m_List_EN_User;
}

const CDRN* YmRandomName::GetRandomCDRN(const Names& sourceList) {
    return sourceList.empty() ? nullptr : &Random::Shared().Pick(sourceList);
}

YmRandomName::Names YmRandomName::GetRandomList(int count, const Names& sourceList) {
    Names taken;
    std::set<const CDRN*> drawn;
    while (!sourceList.empty() && std::ssize(taken) < count) {
        const CDRN* row = GetRandomCDRN(sourceList);
        if (drawn.insert(row).second || count >= std::ssize(sourceList)) taken.push_back(*row);
    }
    return taken;
}
