/*
 * Declares five clips with a method for each, so that a caller needs to know only a method's name;
 * all five end in one Play.
 */
#pragma once
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"

// Lets the clips of its node play up to five sounds.
class AnimationEventHandlerSound final : public Component {
    COMPONENT(AnimationEventHandlerSound)
public:
    // A clip belongs to the method of the same number.
    Ref<AudioClip> audioClip1, audioClip2, audioClip3, audioClip4, audioClip5;

    void OnAnimationEventTriggeredPlaySound1() { Play(audioClip1); }
    void OnAnimationEventTriggeredPlaySound2() { Play(audioClip2); }
    void OnAnimationEventTriggeredPlaySound3() { Play(audioClip3); }
    void OnAnimationEventTriggeredPlaySound4() { Play(audioClip4); }
    void OnAnimationEventTriggeredPlaySound5() { Play(audioClip5); }

    void Describe(Fields& f) override;

private:
    // Static, since the clip comes in as an argument.
    static void Play(const Ref<AudioClip>& clip);
};
