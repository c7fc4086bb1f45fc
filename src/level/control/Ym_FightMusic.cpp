/*
 * Chooses a kitchen's tune once, when the component awakes: the clip held by SetMusicEx comes
 * first, then m_Hurried on a hard level, then m_Music.
 */
#include "level/control/Ym_FightMusic.h"

#include "engine/core/Service.h"
#include "engine/scene/Fields.h"
#include "level/control/Ym_FightManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
struct MusicEx {
    Ref<AudioClip> clip;
};
} // namespace

void Ym_FightMusic::SetMusicEx(Ref<AudioClip> clip) { Instances::Of<MusicEx>().clip = std::move(clip); }
void Ym_FightMusic::Describe(Fields& f) { f("m_Music", &m_Music), f("m_Hurried", &m_Hurried); }
void Ym_FightMusic::Awake() {
    const Ref<AudioClip>& instead = Instances::Of<MusicEx>().clip;
    const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    // False without a level or a second tune, so m_Music plays.
    const bool hard = m_Hurried && level && level->LevelCfg->IsHard();
    YmKitchenSoundsManager::PlayM((instead ? instead : hard ? m_Hurried : m_Music).Get());
}
