#include "map/world/MapLevelItem.h"

#include "foundation/core/YmDebug.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "map/world/FindPinkLevelDialog.h"
#include "map/world/MapLevelFontManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

static bool IsPink(const MapLevel& level) { return MapDataManager::Instance().GetWorld(level.WorldId)->IsPinkLevel(&level); }

void MapLevelItem::Awake() {
    Bind(*GetNode());
    _touchNode->m_TouchedCallback = [this] { OnItemTouched(); };
    _flagIcon->SetActive(false);
    if (Ref<Font> font = MapLevelFontManager::Instance().FontAsset) _text->m_Font = font;
}

void MapLevelItem::SetLevelConfig(const MapLevel& level) {
    _levelConfig = &level;
    UpdateView();
}

void MapLevelItem::SetIsBlueLevel(bool blue) {
    if (std::exchange(m_Blue, blue) != blue) UpdateView();
}
void MapLevelItem::SetIsPinkLevel(bool pink) {
    if (std::exchange(m_Pink, pink) != pink) UpdateView();
}

void MapLevelItem::UpdateView() {
    if (!_levelConfig) return;
    const bool locked = _levelConfig->IsAfterLatestLevel();
    const bool blue = m_Blue && MapEvents::IsRunning(MapEvents::Kind::BlueLevel);
    const std::string_view colour = locked ? "gray" : m_Pink ? "pink" : blue ? "blue" : "yellow";
    _grayIcon->SetActive(colour == "gray");
    _pinkIcon->SetActive(colour == "pink");
    _blueIcon->SetActive(colour == "blue");
    _normalIcon->SetActive(colour == "yellow");
    _text->m_Text = std::to_string(_levelConfig->level);
    _text->m_Material = MapLevelFontManager::Instance().GetFontMaterial(colour);

    const int stars = _levelConfig->GetCurrentStarNum();
    _oneStar->SetActive(stars == 1);
    _twoStar->SetActive(stars == 2);
    _threeStar->SetActive(stars == 3);
    KeyIcon->SetActive(!locked && _levelConfig->HasUnobtainedKey());
    _touchNode->ResponseTouchEvent = !locked;
    _rootAnimator->SetBool("Marked", m_Blue || m_Pink); // a level that pops onto the road does that first
}

void MapLevelItem::Animate(std::string_view state) {
    if (GetNode()->ActiveInTree()) _rootAnimator->Play(state);
}

void MapLevelItem::OnItemTouched() {
    if (!_levelConfig) return;
    YmDebug::Log("MapLevelItem touched------>level:{}", _levelConfig->level);
    if (_levelConfig->GetCurrentStarNum() < GUserMapData::MostStars || IsPink(*_levelConfig)) OpenPopup(*_levelConfig);
    else FindPinkLevelDialog::Show();
}

void MapLevelItem::OpenPopup(const MapLevel& level) {
    Ym_FightLevelParams params;
    params.type = IsPink(level) ? LevelType::Pink : LevelType::MainLine;
    params.isFlagLevel = MapDataManager::Instance().IsFlagLevel(&level);
    Ym_Popup_Level::Show(level, params).Forget();
}
