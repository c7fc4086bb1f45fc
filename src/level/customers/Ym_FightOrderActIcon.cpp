/*
 * Finds the first activity that names an order icon, loads its prefab in the background and hangs
 * an instance under the bubble's own node. Until the load is done, the container has no icon to
 * pass its calls to.
 */
#include "level/customers/Ym_FightOrderActIcon.h"

#include "engine/scene/Template.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/dialogs/YmGameResManager.h"

void Ym_FightOrderActIconContainer::Init(const Ym_FightDataManager& level) {
    Bind(*GetNode());
    auto collects = std::ranges::find_if(level.ActDataList, [](auto& data) { return !data.orderIcon.empty(); });
    if (collects != level.ActDataList.end()) Load(collects->orderIcon).Forget();
}

Task<> Ym_FightOrderActIconContainer::Load(std::string key) {
    Ref<Template> icon = co_await YmGameResManager::LoadPrefab(key);
    if (!icon || !m_ActIconP1) co_return;
    m_ActionIcon = icon->Instantiate(m_ActIconP1)->GetOrAdd<Ym_FightOrderActIcon>();
    m_ActionIcon->Init();
}
