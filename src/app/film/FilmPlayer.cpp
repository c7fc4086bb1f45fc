/*
 * Runs the film as a coroutine that nobody waits for; its beginning and end are told through the
 * two listener lists.
 */
#include "app/film/FilmPlayer.h"

#include "engine/scene/Fields.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void FilmPlayer::Describe(Fields& f) { f("state", &m_State), f("tune", &m_Tune); }

void FilmPlayer::Play() { Run().Forget(); }
void FilmPlayer::StopTune() { YmKitchenSoundsManager::StopMusic(); }

Task<> FilmPlayer::Run() {
    OnStarted.Call();
    YmKitchenSoundsManager::PlayM(m_Tune.Get());
    co_await YmAnimatorExt::PlayAsync(*GetNode()->Get<Animator>(), m_State);
    // The node may be destroyed while the animation plays, and then nobody is told of an end.
    if (Alive()) OnEndReached.Call();
}
