#include "engine/frame/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioSource.h"
#include "ui/sound/YmBackgroundMusic.h"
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

TEST(MusicTest, ASceneGoesOnWithItsTune) {
    using Sounds = YmKitchenSoundsManager;
    Sounds::Instance().InitSoundsManager().Forget();
    Frame::For(1);
    Ref<AudioClip> map = AudioClip::Make("map", 60), kitchen = AudioClip::Make("kitchen", 60);
    auto* music = Scene::Find<AudioSource>();
    auto* scene = Node::New("scene")->Add<YmBackgroundMusic>();
    scene->m_Music = map;
    scene->Play();
    Frame::For(40);
    scene->Play(); // it plays already
    EXPECT_NEAR(music->At(), 40, 0.1);

    Sounds::PlayM(kitchen.Get());
    Frame::For(5);
    Sounds::StopMusic();
    scene->Play();
    EXPECT_NEAR(music->At(), 40, 0.1);
    Sounds::PlayM(kitchen.Get());
    EXPECT_EQ(music->At(), 0) << "a level's tune begins with the level";
}

TEST(MusicTest, NothingBeginsBehindAVideo) {
    auto* source = Node::New("sounds")->Add<AudioSource>();
    Ref<AudioClip> pan = AudioClip::Make("pan", 1);
    int heard = 0;
    Subscription ear = AudioSource::OnPlay().Add([&](const AudioClip&) { ++heard; });
    source->m_Clip = AudioClip::Make("tune", 10);
    source->Play();
    Lifecycle::Pause(true);
    source->PlayOneShot(*pan);
    Frame::For(20);
    EXPECT_EQ(heard, 1);
    Lifecycle::Pause(false);
    EXPECT_TRUE(source->Playing()) << "it stood still";
    source->PlayOneShot(*pan);
    EXPECT_EQ(heard, 2);
}
