#pragma once
#include "ui/sound/YmKitchenSoundsManager.h"

namespace MixerSounds {
inline constexpr int Hops = 7219, Lands = 7220, Bursts = 7221, Pours = 7222, Shaken = 7223, Exchanged = 7224;
}
