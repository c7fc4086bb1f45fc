#include "engine/frame/Frame.h"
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
