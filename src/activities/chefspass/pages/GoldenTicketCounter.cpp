#include "activities/chefspass/pages/GoldenTicketCounter.h"

#include "activities/chefspass/GoldenTicketManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static constexpr int LastTier = GoldenTicketRewardConfig::LastTier;
static constexpr float FillSeconds = 0.5f;

static int TicketsBeyond(int tier) { return Pass().GetRewardTargetScoreByLevel(std::min(tier + 1, LastTier)); }

Task<> GoldenTicketCounter::CatchUp() {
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

void GoldenTicketCounter::Show(int tier, int tickets) {
    _dotNormal->SetActive(tier < LastTier);
    _dotBox->SetActive(tier == LastTier);
    _userLevel->SetText(std::to_string(tier + 1));
    _progressScoreText->SetText(fmt::format("{}/{}", tickets, TicketsBeyond(tier)));
}

Tween GoldenTicketCounter::FillTo(float percent) {
    auto fill = [this](float now) { _progressScore->SetPercent(now); };
    return Tween::Value(*this, _progressScore->Percent, percent, FillSeconds, fill, Ease::InOutQuart);
}
