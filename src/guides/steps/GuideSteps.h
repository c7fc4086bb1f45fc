#pragma once
#include "level/rules/LevelId.h"

#include <optional>
#include <string_view>
#include <vector>

// What a step of a lesson does. Its words, its marks and how it ends stand in CD2_1_Guide, under the same id.
struct GuideStep {
    enum class Moment { Called, LevelStart, LevelPopup, UpgradePopup, WinPopup }; // Called: by the step before, or by its id
    struct Trigger {
        Moment moment = Moment::Called;
        LevelId level;
        bool once = false; // not when it was seen
        int upgrade = 0;   // not when this one is above its first star; then no step leads to it either
    };

    enum class Aim {
        Device, // id: its first slot
        Food,   // id: the place that holds it
        Path,   // below the level's scene
        Item,   // id: its button in the level
        Given,  // what the caller hands in
        // on the popup before a level
        PlayButton,
        UpgradeButton,
        StarKey,
        Booster, // id
        // on the upgrade popup
        UpgradeRow, // id
        UpgradeDetail,
        UpgradeCost,
        // on the win popup, and on an offer
        ComboCoins,
        OfferItem,
        OfferButton,
    };
    struct Target {
        Aim aim;
        int id = 0;
        float size = 180;
        std::string_view path = {};
        bool autoSize = false, rounded = false;
        bool plain = false; // only a hole, whatever the step's row says
        bool mayMiss = false;
        std::string_view missing = "找不到目标"; // for the log; {0} is the step
    };

    enum class Act {
        TapSlot,   // the target's
        SpeedUp,   // the target's food, or that of the device `id`
        SetToBurn, // the target's food
        Discard,
        ResumeLevel,
        GrantBooster, // id
        SelectBooster,
        FreeItem, // id
        UseItem,
        SelectRow, // id
        Upgrade,
        OpenOffer,
        FreeContinue,
        PressPlay,
        PressUpgrade,
        PressUse,
        PressGiven,
    };
    struct Deed {
        Act act;
        int id = 0;
        float times = 1;
    };

    int id = 0;
    Trigger when = {};
    int wait = 0; // milliseconds before it looks for its targets
    std::vector<Deed> before = {};
    std::vector<Target> targets = {};
    int waitsFor = 0; // a food
    bool doubleTap = false;
    std::vector<Deed> after = {}; // only when the player has followed it
    int next = 0;

    static const std::vector<GuideStep>& All(); // the triggers of a moment are tried in this order
    static const GuideStep* Find(int id);
};
