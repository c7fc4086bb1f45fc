/*
 * Feeds Ear with hand-made taps and music on a bare scene and names the log error that each
 * mistake must raise.
 */
#include "guides/dev/player/Ear.h"

#include "engine/frame/Frame.h"
#include "engine/scene/Node.h"
#include "ExpectError.h"
#include "guides/dev/player/Finger.h"

#include <gtest/gtest.h>

namespace {

AudioSource& PlayTune(const std::string& name) {
    auto* source = Node::New(name)->Add<AudioSource>();
    source->m_Clip = AudioClip::Read("Assets/Kitchen/Sound/bg/" + name + ".ogg");
    source->Play();
    return *source;
}

TEST(Ear, ItNoticesSilentTapsAndWrongMusic) {
    Ear ear;
    ear.Listen();
    // The tap is announced without any touch input, and its answer, if there is one, starts before
    // the twenty frames that pass ahead of ear.Step.
    auto tap = [&](const char* name, AudioSource* answers) {
        Finger::OnTap().Call(*Node::New(name));
        if (answers) answers->PlayOneShot(*AudioClip::Make("button", 0.1f));
        Frame::Steps(20);
        ear.Step();
    };
    AudioSource& map = PlayTune("map_1");
    for (int i = 0; i < 3; ++i) tap("btn_loud", &map);

    ExpectError("taps on btn_mute aren't heard");
    for (int i = 0; i < 3; ++i) tap("btn_mute", nullptr);

    ExpectError("kitchen_1 plays over another");
    // Nothing has stopped map_1, so this second tune overlaps it.
    PlayTune("kitchen_1");
    ExpectError("kitchen_1 still plays");
    tap("btn_loud", &map);
}

} // namespace
