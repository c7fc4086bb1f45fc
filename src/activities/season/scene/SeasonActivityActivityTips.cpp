#include "activities/season/SeasonActivityDataManager.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// On a step of the season's rules that holds for one kind of theme only.
class SeasonActivityActivityTips final : public Component {
    COMPONENT(SeasonActivityActivityTips)
    bool m_Decorated = false;

    void Describe(Fields& f) override { f("decorated", &m_Decorated); }
    void Awake() override { GetNode()->SetActive(m_Decorated == SeasonActivityDataManager::Instance().CanBeDecorated()); }
};
