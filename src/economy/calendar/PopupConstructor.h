#pragma once
#include "economy/calendar/PopupEntry.h"

// Opens what belongs to a row. It ends when the player is through, or at once when that fails.
struct PopupConstructor {
    static Task<> ShowPackPopup(PopupDataConfig& config, bool isAutoPopupAction) {
        try {
            co_await config.Entry().Open(config, isAutoPopupAction);
        } catch (const std::exception&) { LogCurrentException(config.resourceName); }
    }
};
