#include "activities/frame/EventRules.h"

#include "economy/calendar/PopupBase.h"
#include "ui/dialogs/Turn.h"
#include "userdata/player/MainSave.h"

bool EventRules::Sheet::NeedShowGuidePopup() const { return MainSave().ReadBool(seenKey, true); }
void EventRules::Sheet::SetShowGuidePopup(bool needShow) const { MainSave().WriteBool(seenKey, needShow); }

bool EventRules::NeedShowTips(const Sheet& sheet) { return !sheet.seenKey.empty() && sheet.NeedShowGuidePopup(); }

Task<> EventRules::ShowTips(Sheet sheet) {
    if (NeedShowTips(sheet)) sheet.SetShowGuidePopup(false);
    co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<EventRules>({}, sheet.key));
}

Task<> EventRules::ShowOnce(Sheet sheet, Ref<Object> page) {
    if (!NeedShowTips(sheet)) co_return;
    co_await Turn(Turn::Dialogs).Comes(); // a reward that came meanwhile is first
    if (page) co_await ShowTips(std::move(sheet));
}
