#pragma once
#include "engine/core/Service.h"
#include "ui/dialogs/YmUIDialog.h"

#include <memory>

// Reward dialogs, gift boxes and restores come one after another: each takes the bar over, and gives it back as it found it.
// A turn lasts from the call until the screen is gone.
class RewardTurn {
public:
    Ref<YmUIDialog> dialog; // if the screen is one

    static std::shared_ptr<RewardTurn> Take() {
        auto turn = std::make_shared<RewardTurn>();
        turn->m_Before = std::exchange(Instances::Of<std::weak_ptr<RewardTurn>>(), turn);
        return turn;
    }

    // One that lies hidden below another dialog lets the next one pass: that dialog may be waiting for it.
    bool HasCome() const {
        auto other = m_Before.lock();
        return !other || (other->dialog && other->dialog->State() == YmUIDialogState::OnHide);
    }

private:
    std::weak_ptr<RewardTurn> m_Before;
};
