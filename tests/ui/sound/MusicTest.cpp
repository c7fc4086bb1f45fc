#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioSource.h"
#include "ui/sound/YmKitchenSoundsManager.h"

#include <gtest/gtest.h>

TEST(MusicTest, ATuneThatIsStillLoadingGivesWayToWhatIsAskedForAfterIt) {
    using Sounds = YmKitchenSoundsManager;
    constexpr Sound Map = Sound::MapTune, Kitchen = Sound::KitchenTune;
    std::string heard;
    Subscription ear = AudioSource::OnPlay().Add([&](const AudioClip& clip) { heard += clip.Name() + " "; });
    Sounds::Instance().InitSoundsManager().Forget();
    Frame::For(1);

    Sounds::PlayM(Map), Sounds::StopMusic();
    Frame::For(1);
    EXPECT_EQ(heard, "");
    Sounds::PlayM(Kitchen), Sounds::PlayM(Map); // the second is there by now
    Frame::For(1);
    EXPECT_EQ(heard, "map_1 ");
}

TEST(MusicTest, OneVolumeTurnsDownTunesAndSounds) {
    auto& sounds = YmKitchenSoundsManager::Instance();
    sounds.SetSoundAndMusicVolume(0); // too early: nothing to turn down yet
    sounds.InitSoundsManager().Forget();
    Frame::For(1);

    sounds.SetSoundAndMusicVolume(0.25f);
    std::vector<float> volumes;
    for (AudioSource* source : Scene::FindAll<AudioSource>()) volumes.push_back(source->Volume());
    EXPECT_EQ(volumes, (std::vector{0.25f, 0.25f}));
    EXPECT_EQ(sounds.SoundVolume(), 100) << "the player's setting stays";
}
