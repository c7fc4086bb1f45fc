/*
 * Shows a row of reward cells over a progress line and scrolls to a chosen step. SetSteps rebuilds
 * the cells if their number has changed, then fills them and hides the view until their pictures
 * are there. PlaceOf gives the centre of a cell, and the bar, the line and the scrolling all build
 * on it.
 */
#include "activities/frame/rewards/RewardTrack.h"

#include "engine/scene/Template.h"

static constexpr float Margin = 16; // at both ends

void RewardTrack::SetSteps(const std::vector<Step>& steps) {
    Bind(*GetNode());
    // Afterwards there is one cell for each step, which the indexing below relies on.
    if (m_Cells.size() != steps.size()) GenerateAwards(int(steps.size()));
    std::vector<Task<>> pictures;
    for (size_t i = 0; i < steps.size(); ++i) pictures.push_back(m_Cells[i]->SetData(steps[i]));
    GenerateAwardsComplete(std::move(pictures)).Forget();
}

void RewardTrack::GenerateAwards(int count) {
    ShowLoading(true);
    for (auto& cell : std::exchange(m_Cells, {})) cell->GetNode()->Destroy();
    for (int step = 0; step < count; ++step) {
        Node* node = Copy(*m_Pattern, _awardContent);
        node->SetName(fmt::format("step_{}", step + 1));
        node->SetPosition(glm::vec2(PlaceOf(step), 0));
        node->SetActive(true);
        auto& cell = m_Cells.emplace_back(node->Get<RewardTrackCell>());
        // m_OnClaim is looked up at the time of the tap, so a page may set it after SetSteps or
        // not at all.
        cell->m_OnClaim = [this, step] { m_OnClaim ? m_OnClaim(step) : void(); };
        cell->m_OnTap = [this, step] { m_OnTap ? m_OnTap(step) : void(); };
    }
    _awardContent->SetSize({2 * Margin + m_Pattern->Size().x * float(count), _awardContent->Size().y});
    // The bar runs from the first cell's centre to the last one's: 5 cells of width 100 give 466 -
    // 66 = 400. With no cells the difference is negative and becomes 0.
    m_Bar->Max = std::max(0.f, PlaceOf(count - 1) - PlaceOf(0));
    m_Line->SetPosition(glm::vec2(PlaceOf(0), m_Line->Position().y));
    m_Line->SetSize({m_Bar->Max, m_Line->Size().y});
}

Task<> RewardTrack::GenerateAwardsComplete(std::vector<Task<>> pictures) {
    for (auto& picture : pictures) co_await picture;
    if (Alive()) ShowLoading(false);
}

void RewardTrack::ShowLoading(bool loading) {
    _loadingNode->SetActive(loading);
    m_Viewport->m_Alpha = loading ? 0 : 1;
}

float RewardTrack::PlaceOf(int step) const { return Margin + (float(step) + 0.5f) * m_Pattern->Size().x; }

float RewardTrack::PercentAt(int reached) const {
    // The first step lies at the bar's start, so 0 or 1 reached gives 0; with 5 cells, 3 reached
    // gives 100 * 2 / 4 = 50.
    return reached < 2 ? 0 : std::min(100.f, 100.f * float(reached - 1) / float(std::max<size_t>(m_Cells.size(), 2) - 1));
}

void RewardTrack::CentreOn(int step) {
    float view = GetNode()->Size().x, most = std::max(0.f, _awardContent->Size().x - view);
    _scrollRect->StopMovement();
    // With a view of 300 and 5 cells of width 100 the content is 532 wide, so step 2 gives 266 -
    // 150 = 116 and an offset of -116. The clamp to 0 and 232 keeps the ends from leaving a gap.
    _scrollRect->SetOffset({-std::clamp(PlaceOf(step) - view / 2, 0.f, most), 0});
}
