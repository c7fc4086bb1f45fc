/*
 * Passes the clip on as it is; an empty one changes nothing, since PlayM ignores null.
 */
#include "ui/sound/YmBackgroundMusic.h"

#include "engine/scene/Fields.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void YmBackgroundMusic::Describe(Fields& f) { f("music", &m_Music), f("gt", &MusicGT); }
void YmBackgroundMusic::Play() { YmKitchenSoundsManager::PlayM(m_Music.Get(), YmSoundManager::From::WhereItStopped); }
