#include "ui/sound/AnimationEventHandlerSound.h"

#include "engine/scene/Fields.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void AnimationEventHandlerSound::Play(const Ref<AudioClip>& clip) { YmKitchenSoundsManager::Play(clip.Get()); }

void AnimationEventHandlerSound::Describe(Fields& f) {
    f("audioClip1", &audioClip1), f("audioClip2", &audioClip2), f("audioClip3", &audioClip3), f("audioClip4", &audioClip4),
        f("audioClip5", &audioClip5);
    f.Call("OnAnimationEventTriggeredPlaySound1", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound1);
    f.Call("OnAnimationEventTriggeredPlaySound2", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound2);
    f.Call("OnAnimationEventTriggeredPlaySound3", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound3);
    f.Call("OnAnimationEventTriggeredPlaySound4", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound4);
    f.Call("OnAnimationEventTriggeredPlaySound5", &AnimationEventHandlerSound::OnAnimationEventTriggeredPlaySound5);
}
