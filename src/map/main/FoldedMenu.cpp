#include "map/main/FoldedMenu.h"

#include "app/bag/Knapsack.h"
#include "app/settings/UIPopup_Setting.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static constexpr AnimatorId ID_ANI_FOLD = "Folded", ID_ANI_SHOW = "Show";

void FoldedMenu::OnEnable() {
    IsMenuExpand = false;
    _animator->SetBool(ID_ANI_FOLD, true);
    _animator->SetBool(ID_ANI_SHOW, true);
}

void FoldedMenu::OnMoreClicked() {
    Report(IsMenuExpand, FoldEvent::TRIGGER);
    OnFoldStatusChange(IsMenuExpand);
}

void FoldedMenu::OnSettingClicked() { UIPopup_Setting::Show().Forget(); }
void FoldedMenu::OnKnapsackClicked() { Knapsack::Show().Forget(); }

void FoldedMenu::OnFoldStatusChange(bool folded) {
    YmKitchenSoundsManager::Play(Sound::PullDown);
    MoveTo(folded);
}

void FoldedMenu::MoveTo(bool folded) {
    IsMenuExpand = !folded;
    if (_animator->GetBool(ID_ANI_FOLD) == folded) return;
    _animator->SetBool(ID_ANI_FOLD, folded);
    Report(folded, FoldEvent::ANI_BEGIN);
    StartRoutine(ReportEnd(folded));
}

void FoldedMenu::Show() {
    if (_animator->GetBool(ID_ANI_SHOW)) return;
    _animator->SetBool(ID_ANI_FOLD, !IsMenuExpand);
    _animator->SetBool(ID_ANI_SHOW, true);
}

void FoldedMenu::Hide() { _animator->SetBool(ID_ANI_SHOW, false); }

void FoldedMenu::Report(bool folded, FoldEvent event) const {
    if (Delegate) Delegate(folded, event);
}

Task<> FoldedMenu::ReportEnd(bool folded) {
    if (co_await _animator->End(folded ? "menu_fold" : "menu_expand")) Report(folded, FoldEvent::ANI_END);
}
