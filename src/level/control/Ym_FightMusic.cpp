#include "level/control/Ym_FightMusic.h"

#include "engine/core/Service.h"
#include "engine/scene/Fields.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {
struct MusicEx {
    Ref<AudioClip> clip;
};
} // namespace

void Ym_FightMusic::SetMusicEx(Ref<AudioClip> clip) { Instances::Of<MusicEx>().clip = std::move(clip); }
void Ym_FightMusic::Describe(Fields& f) { f("m_Music", &m_Music); }
void Ym_FightMusic::Awake() {
    const Ref<AudioClip>& instead = Instances::Of<MusicEx>().clip;
    YmKitchenSoundsManager::PlayM((instead ? instead : m_Music).Get());
}
