#include "activities/frame/EventRules.h"

#include "economy/popups/PopupBase.h"
#include "userdata/player/MainSave.h"

bool EventRules::NeedShowTips(const Sheet& sheet) { return !sheet.seenKey.empty() && MainSave().ReadBool(sheet.seenKey, true); }

Task<> EventRules::ShowTips(Sheet sheet) {
    if (NeedShowTips(sheet)) MainSave().WriteBool(sheet.seenKey, false);
    co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<EventRules>({}, sheet.key));
}

Task<> EventRules::ShowOnce(Sheet sheet) {
    if (NeedShowTips(sheet)) co_await ShowTips(std::move(sheet));
}
