#include "ui/YmBackgroundMusic.h"

#include "engine/Fields.h"
#include "ui/YmKitchenSoundsManager.h"

void YmBackgroundMusic::Describe(Fields& f) { f("music", &m_Music); }
void YmBackgroundMusic::Play() { YmKitchenSoundsManager::PlayM(m_Music.Get()); }
