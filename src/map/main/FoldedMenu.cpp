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
    StartRoutine(AtEndOf(folded ? "menu_fold" : "menu_expand", [this, folded] { Report(folded, FoldEvent::ANI_END); }));
}

void FoldedMenu::Show(Done completeAction) {
    if (_animator->GetBool(ID_ANI_SHOW)) return;
    _animator->SetBool(ID_ANI_FOLD, !IsMenuExpand);
    _animator->SetBool(ID_ANI_SHOW, true);
    StartRoutine(AtEndOf("menu_in", std::move(completeAction)));
}

void FoldedMenu::Hide(Done completeAction) {
    if (!_animator->GetBool(ID_ANI_SHOW)) return;
    _animator->SetBool(ID_ANI_SHOW, false);
    StartRoutine(AtEndOf("menu_out", std::move(completeAction)));
}

void FoldedMenu::Report(bool folded, FoldEvent event) const {
    if (Delegate) Delegate(folded, event);
}

Task<> FoldedMenu::AtEndOf(std::string state, Done then) {
    const bool ended = co_await _animator->End(state);
    if (ended && then) then();
}
