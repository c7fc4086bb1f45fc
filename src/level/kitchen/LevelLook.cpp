/*
 * Makes a picture, or whether it is seen, follow the level of a device or a food. Follow looks up
 * the level for the stored id and passes it to the virtual Init, which applies it to the component
 * on the same node. InitAll does so for a whole tree, and does nothing without a running level.
 */
#include "level/kitchen/LevelLook.h"

#include "config/levels/RunningLevel.h"
#include "engine/core/Service.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void LevelLook::Describe(Fields& f) { f(m_Of == Of::Device ? "DeviceId" : "FoodId", &m_Id); }

void LevelLook::Follow(const RunningLevel& level) { Init(m_Of == Of::Device ? level.GetDeviceLvById(m_Id) : level.GetFoodLvById(m_Id)); }

void LevelLook::InitAll(const Node& root) {
    if (auto* level = Service<RunningLevel>::Get())
        for (auto* look : root.FindAllIn<LevelLook>(Search::All)) look->Follow(*level);
}

template <class Shows>
void LevelPicture<Shows>::Describe(Fields& f) {
    LevelLook::Describe(f);
    f("spriteLv1", &m_Pictures[0]), f("spriteLv2", &m_Pictures[1]), f("spriteLv3", &m_Pictures[2]);
}

template <class Shows>
void LevelPicture<Shows>::Init(int level) {
    auto* shows = GetNode()->template Get<Shows>();
    if (!shows) return;
    // Levels 2 and 3 take indices 1 and 2; all others, 0 included, take the first picture.
    const Ref<Picture>& picture = m_Pictures[level == 2 || level == 3 ? level - 1 : 0];
    shows->m_Picture = picture;
    if constexpr (std::is_same_v<Shows, Image>) shows->SetEnabled(bool(picture));
}

void LevelSight::Describe(Fields& f) {
    LevelLook::Describe(f);
    f("showLv0", &m_Show[0]), f("showLv1", &m_Show[1]), f("showLv2", &m_Show[2]), f("showLv3", &m_Show[3]);
}

void LevelSight::Init(int level) {
    // The range is tested before m_Show is indexed, so a level outside 1 to 3 can't read past the
    // array.
    if (auto* shows = GetNode()->Get<SpriteRenderer>()) shows->SetEnabled(m_Show[0] || (level >= 1 && level <= 3 && m_Show[level]));
}

void LevelSight::Awake() {
    if (auto* level = Service<RunningLevel>::Get()) Follow(*level);
    else if (auto* shows = GetNode()->Get<SpriteRenderer>()) shows->SetEnabled(false);
}

// The member templates are defined only in this source file, so each type used with LevelPicture
// has to be instantiated here.
template class LevelPicture<SpriteRenderer>;
template class LevelPicture<Image>;
