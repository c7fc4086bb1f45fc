#pragma once
#include "economy/booking/Reward.h"
#include "economy/rewards/RewardOptions.h"
#include "ui/dialogs/YmUIDialogManager.h"

class RewardView;

// A dialog whose template has a RewardView on its root. It closes when all is collected; the back key acts as Get.
class RewardDialog : public YmUIDialog {
public:
    void OnShowed() override;
    bool OnEscapePressed() override;

protected:
    template <class T>
    static Task<> Show(const Receipt& receipt, RewardOptions options = {}) { // ends when it is gone
        return ShowInTurn(receipt, std::move(options), [](Configure configure) -> Task<Ref<RewardDialog>> {
            co_return co_await YmUIDialogManager::ShowDialog<T>(std::move(configure));
        });
    }

private:
    using Configure = std::function<void(RewardDialog&)>;
    Ref<RewardView> m_View;
    bool m_Begun = false;

    static Task<> ShowInTurn(Receipt receipt, RewardOptions options, Task<Ref<RewardDialog>> (*open)(Configure));
    Task<> HandOver();
};
