/*
 * Waits for an animator state to end, then checks the dialog afresh, as it may have changed
 * meanwhile.
 */
#include "ui/dialogs/Entrance.h"

#include "engine/scene/Node.h"

Task<bool> PlayEntrance(Ref<YmUIDialog> dialog, Animator& animator, std::string state) {
    if (animator.Play(state)) co_await animator.End(state);
    if (!dialog || dialog->Closing() || !dialog->GameObject() || !dialog->GameObject()->ActiveSelf()) co_return false;
    dialog->OnShowed();
    co_return true;
}
