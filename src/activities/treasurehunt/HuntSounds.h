#pragma once
#include "ui/sound/YmKitchenSoundsManager.h"

namespace HuntSounds {
inline constexpr Sound Tune{1031}, BoxOpens{7213}, Prize{7214}, Splash{7215}, Payout{7216}, GiftTaken{7217}, GoldenRound{7218};
}
