#include "engine/files/Baked.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Speaker.h"

#include <gtest/gtest.h>

// No play opens a sound's file: they have no device.
TEST(SpeakerTest, PlaysEveryBakedSoundWhateverItsEnding) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_FALSE(Baked::Index().sounds.empty());
    for (auto& sound : Baked::Index().sounds) EXPECT_TRUE(Speaker::CanPlay(*AudioClip::Read(sound.key))) << sound.key;
}
