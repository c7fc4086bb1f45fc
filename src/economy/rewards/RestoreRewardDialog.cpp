#include "economy/rewards/RestoreRewardDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/RewardView.h"
#include "ui/dialogs/Turn.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/touch/BackKeyBlocker.h"
#include "ui/widgets/FadeIn.h"

constexpr int SortingOrder = 999;

Task<> RestoreRewardDialog::ShowReward(Receipt receipt, RewardOptions options) {
    if (receipt.Empty()) co_return;
    auto holds = RewardView::HoldBar(receipt);
    Turn turn(Turn::Dialogs);
    co_await RewardView::CacheResource(receipt);
    co_await turn.Comes();
    if (auto prefab = co_await YmGameResManager::LoadPrefab(std::string(CommonRewardDialog::Templates()[0]))) {
        Ref<Node> node = prefab->Instantiate();
        node->Add<BackKeyBlocker>();
        node->Get<Canvas>()->m_SortingOrder = SortingOrder;
        Ref<RewardView> view = node->Get<RewardView>();
        view->itemPerRow = 4;
        view->m_AutoPause = 1;
        view->m_Mask = node->Find("mask");
        view->m_Mask->SetActive(true);
        node->Find("Bg")->SetPosition(glm::vec2(0, -34)); // clear of the bar, which it shows from the start
        node->Find("Bg")->SetScale(0.88f);
        FadeIn(*node);
        view->Take(receipt, options);
        if (auto* bar = CurrencyBar::Instance()) {
            bar->Show(CurrencyType::ALL, true);
            bar->SetSortingOrder(SortingOrder + 1);
        }
        YmKitchenSoundsManager::Play(Sound::Reward);
        co_await view->Run();
        node->Destroy();
    }
}
