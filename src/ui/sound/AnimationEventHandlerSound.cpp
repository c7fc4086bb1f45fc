/*
 * Gives animations five sounds to call. Describe publishes the clips as fields and the methods as
 * calls; each method hands the clip of its own number to Play, which passes it to the sounds
 * manager.
 */
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/sound/AudioClip.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

// Lets the clips of its node play up to five sounds.
class AnimationEventHandlerSound final : public Component {
    COMPONENT(AnimationEventHandlerSound)
public:
    // A slot may stay empty: the manager ignores a null clip.
    Ref<AudioClip> audioClip1, audioClip2, audioClip3, audioClip4, audioClip5;

    // The methods take no argument, so the number of the sound is part of the name.
    void OnAnimationEventTriggeredPlaySound1() { Play(audioClip1); }
    void OnAnimationEventTriggeredPlaySound2() { Play(audioClip2); }
    void OnAnimationEventTriggeredPlaySound3() { Play(audioClip3); }
    void OnAnimationEventTriggeredPlaySound4() { Play(audioClip4); }
    void OnAnimationEventTriggeredPlaySound5() { Play(audioClip5); }

    void Describe(Fields& f) override {
        f("audioClip1", &audioClip1), f("audioClip2", &audioClip2), f("audioClip3", &audioClip3), f("audioClip4", &audioClip4),
            f("audioClip5", &audioClip5);
        // Names are given as strings, so renaming a method leaves its published name as it was. A
        // sixth sound needs a field, a method and an entry for each here.
        f.Call("OnAnimationEventTriggeredPlaySound1", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound1);
        f.Call("OnAnimationEventTriggeredPlaySound2", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound2);
        f.Call("OnAnimationEventTriggeredPlaySound3", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound3);
        f.Call("OnAnimationEventTriggeredPlaySound4", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound4);
        f.Call("OnAnimationEventTriggeredPlaySound5", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound5);
    }

private:
    // Plays the clip at hand, without the sound table or a load; the manager's switch for sounds
    // still applies.
    static void Play(const Ref<AudioClip>& clip) { YmKitchenSoundsManager::Play(clip.Get()); }
};

} // namespace
