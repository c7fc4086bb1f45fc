#pragma once
#include "ui/messages/CommonIntroduceTips.h"

// How an event is played, over its page. Any template of <event-rules> or <introduction> will do.
class EventRules final : public CommonIntroduceTips {
    DIALOG(EventRules)
public:
    struct Sheet {
        std::string key;     // of its template
        std::string seenKey; // in the main save: true, as it is at first, until it was opened

        bool NeedShowGuidePopup() const;
        void SetShowGuidePopup(bool needShow) const;
    };

    static bool NeedShowTips(const Sheet& sheet);
    static Task<> ShowTips(Sheet sheet);                   // ends when it is closed
    static Task<> ShowOnce(Sheet sheet, Ref<Object> page); // in a player's life, over that page
};
