#include "engine/frame/Frame.h"
#include "engine/sound/AudioSource.h"
#include "ui/sound/YmKitchenSoundsManager.h"

#include <gtest/gtest.h>

TEST(MusicTest, ATuneThatIsStillLoadingGivesWayToWhatIsAskedForAfterIt) {
    using Sounds = YmKitchenSoundsManager;
    constexpr int Map = 1001, Kitchen = 1002, Hurry = 2001;
    std::string heard;
    Subscription ear = AudioSource::OnPlay().Add([&](const AudioClip& clip) { heard += clip.Name() + " "; });
    Sounds::Instance().InitSoundsManager().Forget();
    Frame::For(1);

    Sounds::PlayM(Map);
    Frame::For(1);
    Sounds::PlayM(Kitchen), Sounds::PlayM(Map);
    Frame::For(1);
    Sounds::PlayM(Hurry), Sounds::StopMusic();
    Frame::For(1);
    EXPECT_EQ(heard, "map_1 map_1 ");
}
