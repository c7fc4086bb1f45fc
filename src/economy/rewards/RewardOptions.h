#pragma once
#include "ui/widgets/BalanceBar.h"

#include <string>

// How a reward is shown: {.autoCollection = true}.
struct RewardOptions {
    bool autoCollection = false;      // nobody has to tap Get
    float DelayAutoCollectReward = 0; // or Get taps itself so many seconds after the view opened
    std::string title, subTitle;

    // ---- dialogs only
    bool keepsPrevious = false;                            // the dialog below stays visible
    CurrencyType SpecialCurrencyType = CurrencyType::NONE; // the bar shows this afterwards, instead of what it showed before
};
