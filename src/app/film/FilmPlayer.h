/*
 * Plays an animator state together with a tune and reports start and end to listeners, which
 * should be added before Play so as not to miss the start.
 */
#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/sound/AudioClip.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// Plays a film: one state of its node's animator, with a tune.
class FilmPlayer final : public Component {
    COMPONENT(FilmPlayer)
public:
    Listeners<> OnStarted, OnEndReached;

    void Play() { Run().Forget(); }
    // Stops only the music; the animation runs on, and OnEndReached still comes if the player
    // stays alive.
    void StopTune() { YmKitchenSoundsManager::StopMusic(); }

    void Describe(Fields& f) override { f("state", &m_State), f("tune", &m_Tune); }

private:
    // Both are filled through Describe, under the names "state" and "tune".
    std::string m_State;
    Ref<AudioClip> m_Tune;

    Task<> Run() {
        OnStarted.Call();
        YmKitchenSoundsManager::PlayM(m_Tune.Get());
        co_await YmAnimatorExt::PlayAsync(*GetNode()->Get<Animator>(), m_State);
        if (Alive()) OnEndReached.Call();
    }
};
