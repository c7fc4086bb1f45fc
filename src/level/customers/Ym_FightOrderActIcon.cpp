#include "level/customers/Ym_FightOrderActIcon.h"

#include "engine/scene/Template.h"
#include "level/rules/Ym_FightDataManager.h"

static const AssetKey candyIcon("Assets/Kitchen/Act_CDF/Fight/Prefab/ActOrderIcon.prefab", AssetKey::State::Later);

void Ym_FightOrderActIconContainer::Init(const Ym_FightDataManager& level) {
    Bind(*GetNode());
    if (std::ranges::find(level.ActDataList, Ym_FightActType::糖果, &Ym_FightActData::ActType) != level.ActDataList.end()) Load().Forget();
}

Task<> Ym_FightOrderActIconContainer::Load() {
    Ref<Template> icon = co_await Assets::Load<Template>(candyIcon);
    if (!m_ActIconP1) co_return;
    m_ActionIcon = icon->Instantiate(m_ActIconP1)->GetOrAdd<Ym_FightOrderActIcon>();
    m_ActionIcon->Init();
}
