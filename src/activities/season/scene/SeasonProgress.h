#pragma once
#include "activities/frame/rewards/GiftBar.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// The panel of the season's gift boxes, with a cursor that rides on their bar and tells the score. It only shows.
class SeasonProgress final : public Component, public Bound {
    COMPONENT(SeasonProgress)
public:
    Child<GiftBar> m_Bar{this, "bar"};

    void UpdateView() { // without the score that is still to be collected
        const int score = std::max(0, Season().GetCurrentUserScore() - Season().ActivityCollectAnimationScore);
        ShowBoxes();
        ShowScore(score);
        m_Bar->SetPercent(m_Bar->PercentAt(score));
        m_Fill->OnPercentChangedDelegate(m_Bar->PercentAt(score));
    }

    Task<> Collect() { // a token drops into the next box if a win has brought one, and the cursor moves on
        const auto gifts = Season().GetRewardConfigs();
        const auto next = std::ranges::find_if_not(gifts, &ActivityRewardRow::IsAwardObtained);
        const bool drops = Season().NeedCollectAnimation() && next != gifts.end();
        Season().CompleteCollectAnimation();
        if (drops) {
            m_Token->GetNode()->SetWorldPosition(glm::vec2(m_Bar->Box(int(next - gifts.begin())).WorldPosition()));
            if (!co_await YmAnimatorExt::PlayAsync(*m_Token, "activity_coin")) co_return;
            m_Token->GetNode()->SetActive(false);
            YmKitchenSoundsManager::Play(Sound::CoinLands);
        }
        ShowScore(Season().GetCurrentUserScore());
        co_await m_Bar->GrowTo(m_Bar->PercentAt(Season().GetCurrentUserScore()));
    }

    void Awake() override {
        Bind(*GetNode());
        _cursorTransform->SetSiblingIndex(m_Bar->GetNode()->ChildCount() - 1); // before the boxes
        m_Fill->OnPercentChangedDelegate = [this](float percent) {
            _cursorTransform->SetPosition(glm::vec2(m_Bar->GetNode()->Size().x * (percent / 100 - 0.5f), _cursorTransform->Position().y));
        };
    }

private:
    Child<YmTweenProgressBar> m_Fill{this, "bar/track/inside"};
    Child<Node> _cursorTransform{this, "bar/cursor"};
    Child<Text> _cursorScoreText{this, "bar/cursor/num"};
    Child<Animator> m_Token{this, "token"};

    void ShowBoxes() {
        constexpr int Chest = 6;
        std::vector<GiftBar::Step> steps;
        for (const auto* gift : Season().GetRewardConfigs())
            steps.push_back(
                {gift->score, gift->IsAwardObtained() ? GiftBar::State::Claimed : GiftBar::State::Ahead, std::min(gift->index, Chest)});
        if (!steps.empty()) steps.back().box = Chest;
        m_Bar->SetSteps(std::move(steps));
    }

    void ShowScore(int score) {
        constexpr int Most = 999;
        _cursorScoreText->SetText(score > Most ? "999+" : std::to_string(score));
    }
};
