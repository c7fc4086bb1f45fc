/*
 * Builds a counter for each activity that names a prefab which loads, and routes new counts to the
 * counters of the same collect type. With an icon, the number changes only when a copy of it has
 * landed.
 */
#include "level/display/Ym_FightTopActBar.h"

#include "engine/scene/Template.h"
#include "level/display/Ym_FightFlyAni.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/dialogs/YmGameResManager.h"

Task<> Ym_FightTopActBar::Init(Ym_FightDataManager& level) {
    for (const Ym_FightActData& data : level.ActDataList) {
        if (data.counter.empty()) continue;
        Ref<Template> counter = co_await YmGameResManager::LoadPrefab(data.counter);
        if (!counter) continue;
        m_Items.push_back(counter->Instantiate(GetNode())->GetOrAdd<Ym_FightTopActBarItem>());
        m_Items.back()->Init(data);
    }
    GetNode()->SetActive(!m_Items.empty());
}

void Ym_FightTopActBar::ShowCount(YmEnum_ActCollectType type, int count, const Node* icon) {
    for (auto& item : m_Items)
        if (item->CountType == type) item->ShowCount(count, icon);
}

void Ym_FightTopActBarItem::Init(const Ym_FightActData& data) {
    CountType = data.CountType;
    Bind(*GetNode());
    if (m_GMNode) m_GMNode->SetActive(false);
    ShowCount(data.RealCount, nullptr);
}

void Ym_FightTopActBarItem::ShowCount(int count, const Node* icon) {
    if (!icon) return m_text->SetText(std::to_string(count));
    Node* copy = Copy(*icon, GetNode());
    // The copy hangs under the counter, so it is first put back where the source icon stands.
    copy->SetWorldPosition(icon->WorldPosition());
    auto* flight = copy->Add<Ym_FightTargetIconAni>();
    flight->SetTarget(*GetNode(), 2.8f, true);
    // Landing calls ShowCount again without an icon, which takes the branch that writes the text
    // and so starts no second flight.
    flight->SetCompletedTrigger([self = Ref<Ym_FightTopActBarItem>(this), count] { self->ShowCount(count, nullptr); });
}
