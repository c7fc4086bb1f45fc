// The popups that events share, on one of their templates and without the way there.
#include "activities/frame/EventCompletePopup.h"
#include "activities/frame/EventEntryPopup.h"
#include "activities/frame/EventRules.h"
#include "economy/calendar/PopupManager.h"
#include "engine/dev/Play.h"

static const PlayPlace popups([](Play&, const PlayWords& words) {
    if (words.size() < 2) return false;
    const std::string key = "Assets/Kitchen/" + words[1] + ".prefab";
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(words.back());
    if (words[0] == "event-complete") EventCompletePopup::Show(key).Forget();
    else if (words[0] == "event-rules") EventRules::ShowTips({.key = key}).Forget();
    else if (words[0] == "event-entry" && row) EventEntryPopup::Show(*row, false, {.key = key}).Forget();
    else return false;
    return true;
});
