#pragma once
#include "engine/core/Enum.h"

// The sounds and tunes that code plays, by their ids in the table CD11_Sounds. The content check sees that each has its clip.
// Those that only tables name, such as the foods' own, need no name here.
#define SOUNDS(X) \
    X(MapTune, 1001) \
    X(KitchenTune, 1002) \
    X(WorldsTune, 1007) \
    X(Button, 2101) \
    X(PopupOpen, 2102) \
    X(PopupClose, 2103) \
    X(OfferOpen, 2104) \
    X(Sweep, 2108) \
    X(SpendDiamonds, 2110) \
    X(PullDown, 2111) \
    X(CheckIn, 2113) \
    X(PickItem, 2116) \
    X(LockDrop, 2117) \
    X(FreeGift, 2118) \
    X(Notice, 2119) \
    X(Camera, 2120) \
    X(LevelStart, 3001) \
    X(Like, 3003) \
    X(Dish, 3004) \
    X(Coin, 3005) \
    X(LevelLost, 3006) \
    X(Candy, 3007) \
    X(CakeGlow, 3008) \
    X(Wand, 3009) \
    X(TapFood, 3010) \
    X(Serve, 3011) \
    X(LevelWon, 3012) \
    X(WinPopup, 3013) \
    X(Combo3, 3014) \
    X(Combo4, 3015) \
    X(Combo5, 3016) \
    X(BoostersIn, 3017) \
    X(BoosterOn, 3018) \
    X(SecondChance, 3019) \
    X(TimeRunsOut, 3020) \
    X(NewInLevel, 3022) \
    X(UpgradeShow, 3023) \
    X(Bin, 3024) \
    X(ContinueOffer, 3025) \
    X(GoalLands, 3027) \
    X(DoubleCoins, 3028) \
    X(CoinsSum, 3030) \
    X(GiftOpen, 3031) \
    X(NewWorld, 3036) \
    X(CountUp, 3037) \
    X(PiggyIn, 3101) \
    X(PiggyFill, 3102) \
    X(CoinLands, 5004) \
    X(DiamondLands, 5005) \
    X(ItemLands, 5007) \
    X(Reward, 6001) \
    X(WheelTurns, 7101) \
    X(WheelPrize, 7102) \
    X(ThrowAway, 8044) \
    X(UpgradeTap, 9001) \
    X(Buy, 9004) \
    X(Chalk, 9005)
NAMED_ENUM(Sound, SOUNDS)
