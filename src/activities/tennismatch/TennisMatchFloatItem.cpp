#include "activities/tennismatch/TennisMatchManager.h"
#include "economy/bar/BarHolds.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/icons/CompetitionFloatItem.h"
#include "engine/layout/Image.h"

namespace {

// Its little board flips to the new multiplier after a level. The first flip of a match brings unlimited lives.
class TennisMatchFloatItem final : public CompetitionFloatItem {
    COMPONENT(TennisMatchFloatItem)

    Child<Animator> _boardAnimator{this, "board"};
    Child<Text> _levelOld{this, "board/main/txt_old"}, _levelNew{this, "board/main/txt_new"};
    Child<Image> _rewardIcon{this, "board/unlimited/icon"};

    static std::string Times(int level) { return fmt::format("×{}", level); }

    void UpdateItemView() override {
        CompetitionFloatItem::UpdateItemView();
        _boardAnimator->GetNode()->SetActive(Tennis().Opened() && !Tennis().IsOver());
        _levelNew->SetText(Times(Tennis().GetLastFloatUserLevel()));
    }

    Task<> CheckCollectionAnimation() override {
        co_await CompetitionFloatItem::CheckCollectionAnimation();
        if (Alive() && _boardAnimator->Running()) co_await CheckBoardAnimation();
    }

    Task<> CheckBoardAnimation() {
        const int old = Tennis().GetLastFloatUserLevel(), now = Tennis().GetUserLevel();
        if (old == now) co_return;
        if (const auto lives = Tennis().ClaimLives()) co_await ShowLives(*lives);
        if (!Alive()) co_return;
        Tennis().UpdateLastFloatUserLevel(now);
        _levelOld->SetText(Times(old));
        _levelNew->SetText(Times(now));
        co_await Play("level");
    }

    Task<> ShowLives(Receipt receipt) {
        const Subscription oldNumbers = BarHolds::Freeze(receipt);
        if (!co_await Play("reward_in")) co_return;
        const glm::vec3 from = YmIconAnimationHelper::SeenAt(*_rewardIcon->GetNode());
        co_await YmIconAnimationHelper::ShowPropsFlyAnimation(_rewardIcon->m_Picture.Get(), from, true);
        if (Alive()) co_await Play("reward_out");
    }

    Completion<bool> Play(std::string_view state) {
        _boardAnimator->Play(state);
        return _boardAnimator->End(state);
    }
};

} // namespace
