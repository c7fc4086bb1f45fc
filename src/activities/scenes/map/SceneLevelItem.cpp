#include "activities/scenes/map/SceneLevelItem.h"

#include "engine/scene/Fields.h"
#include "foundation/core/Lists.h"
#include "map/world/MapLevelFontManager.h"

void SceneLevelItem::Describe(Fields& f) { f("colour", &m_Colour); }

void SceneLevelItem::Awake() {
    Bind(*GetNode());
    Level = ReadNumber(GetNode()->Name()).value_or(0);
    _touchNode->m_TouchedCallback = [this] { OnItemTouched(); };
    _touchNode->ResponseTouchEvent = false;
}

void SceneLevelItem::UpdateView(int current) {
    m_Current = Level == current;
    _yellowIcon->SetActive(Level < current);
    _grayIcon->SetActive(Level > current);
    _rootAnimator->GetNode()->Find(m_Colour)->SetActive(m_Current);
    _text->m_Text = std::to_string(Level);
    _text->m_Material = MapLevelFontManager::Instance().GetFontMaterial(m_Current ? m_Colour : Level < current ? "yellow" : "gray");
    _touchNode->ResponseTouchEvent = m_Current;
    _rootAnimator->SetBool("Marked", m_Current);
}

void SceneLevelItem::Animate(std::string_view state) {
    if (!GetNode()->ActiveInTree()) return;
    _rootAnimator->SetBool("Marked", m_Current);
    _rootAnimator->Play(state);
}

void SceneLevelItem::OnItemTouched() {
    if (m_OnTap) m_OnTap();
}
