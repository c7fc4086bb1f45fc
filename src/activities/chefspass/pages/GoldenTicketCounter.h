#pragma once
#include "activities/chefspass/GoldenTicketManager.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The page's head: the next tier, and the tickets towards it.
class GoldenTicketCounter final : public Component, public Bound {
    COMPONENT(GoldenTicketCounter)
public:
    Task<> CatchUp() { // tier by tier, from where the last visit ended
        Bind(*GetNode());
        int tier = Pass().GetLastLevel();
        while (tier < Pass().GetCurrentActLevel()) {
            Show(tier, TicketsBeyond(tier));
            if (!co_await FillTo(100)) co_return;
            Pass().UpdateLastLevel(++tier);
            _progressScore->SetPercent(0);
            _dotAnimator->Play("dot");
            m_TextAnimator->Play("dot");
            YmKitchenSoundsManager::Play(Sound::NewInLevel);
        }
        Show(tier, Pass().ScoreInTier());
        FillTo(std::min(100.f, 100.f * Pass().ScoreInTier() / std::max(1, TicketsBeyond(tier))));
    }

private:
    static constexpr int LastTier = GoldenTicketRewardConfig::LastTier;
    static constexpr float FillSeconds = 0.5f;
    static int TicketsBeyond(int tier) { return Pass().GetRewardTargetScoreByLevel(std::min(tier + 1, LastTier)); }

    Child<Animator> _dotAnimator{this, "dot"}, m_TextAnimator{this, "bar/txt_progress"};
    Child<Node> _dotNormal{this, "dot/normal"}, _dotBox{this, "dot/box"};
    Child<Text> _userLevel{this, "dot/normal/time_number"}, _progressScoreText{this, "bar/txt_progress"};
    Child<YmTweenProgressBar> _progressScore{this, "bar/inside"};

    void Show(int tier, int tickets) {
        _dotNormal->SetActive(tier < LastTier);
        _dotBox->SetActive(tier == LastTier);
        _userLevel->SetText(std::to_string(tier + 1));
        _progressScoreText->SetText(fmt::format("{}/{}", tickets, TicketsBeyond(tier)));
    }

    Tween FillTo(float percent) {
        auto fill = [this](float now) { _progressScore->SetPercent(now); };
        return Tween::Value(*this, _progressScore->Percent, percent, FillSeconds, fill, Ease::InOutQuart);
    }
};
