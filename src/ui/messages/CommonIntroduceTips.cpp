/*
 * Comes in by an animation of its own and reports itself as shown only after waiting for it.
 */
#include "ui/messages/CommonIntroduceTips.h"

#include "engine/core/Log.h"
#include "foundation/scene/YmAnimatorExt.h"

void CommonIntroduceTips::OnConfig() {
    // The base goes first, so that the values below have the last word.
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    m_ClosesWithBelow = true;
}

void CommonIntroduceTips::OnAnimationIn() { ComeIn().Forget(); }

Task<> CommonIntroduceTips::ComeIn() {
    _animator->SetBool("Show", true);
    if (!_animator->HasState("caption_in")) Log::Error("{}: its animator has no state caption_in", Label());
    co_await YmAnimatorExt::ThenAsyncCompleted(*_animator, "caption_in");
    // The dialog may have been switched off during the wait.
    if (GameObject() && GameObject()->ActiveSelf()) OnShowed(); // else another one took its place
}
