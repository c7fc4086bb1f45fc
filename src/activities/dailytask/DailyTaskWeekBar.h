#pragma once
#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskGiftBox.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/YmProgressBarImage.h"

// The week's score and its bar of boxes. All but the last one scroll, and fade near the arrows.
class DailyTaskWeekBar final : public Component, public Bound {
    COMPONENT(DailyTaskWeekBar)
public:
    void Init(const std::function<void(DailyTaskGiftBox&)>& tapped) {
        Bind(*GetNode());
        const auto boxes = GetNode()->FindAllIn<DailyTaskGiftBox>(Search::All);
        for (auto* row : DailyTasks().GetRewardConfigs())
            for (DailyTaskGiftBox* box : boxes) {
                if (ReadNumber(box->GetNode()->Name()) != row->id) continue;
                box->Config = row;
                box->GiftClickCallback = tapped;
                _giftBoxes.emplace_back(box);
            }
        _progress->SetPercent(std::min(DailyTasks().GetLastUserProgress(), DailyTasks().PercentOfWeek()), true);
        Own(_scrollRect->m_OnMoved.Add([this](glm::vec2) { OnScrollValueChanged(); }));
        UpdateView();
        AdjustToUnObtainedReward();
    }

    void UpdateView() {
        for (auto& box : _giftBoxes) box->UpdateView();
        if (!_giftBoxes.empty())
            _scoreText->SetText(fmt::format("{}/{}", DailyTasks().GetCurrentUserScore(), _giftBoxes.back()->Config->taget));
    }

    Task<> CheckProgressAnimation() { // runs to the score, from where the player saw it last
        const float percent = DailyTasks().PercentOfWeek();
        auto show = [this](float shown) { _progress->SetPercent(shown, true); };
        DailyTasks().UpdateLastUserProgress(percent);
        if (std::abs(percent - _progress->Percent) <= 0.1f) show(percent);
        else co_await Tween::Value(*this, _progress->Percent, percent, BarSeconds, show);
    }

    void AdjustToUnObtainedReward() {
        auto next = std::ranges::find_if(_giftBoxes, [](auto& box) { return !box->Config->IsAwardObtained(); });
        const float view = _scrollRect->GetNode()->Size().x, most = _scrollRect->m_Content->Size().x - view;
        const float offset = next != _giftBoxes.end() && Scrolls(**next) ? (*next)->GetNode()->Position().x - view / 2 : most;
        _scrollRect->SetOffset({-std::clamp(offset, 0.f, most), 0});
        OnScrollValueChanged();
    }

    DailyTaskGiftBox* BoxOf(const DailyTaskConfig* row) const {
        auto box = std::ranges::find_if(_giftBoxes, [&](auto& box) { return box->Config == row; });
        return box == _giftBoxes.end() ? nullptr : box->Get();
    }
    Node* GuideNode() const { return GetNode(); }

private:
    static constexpr float BarSeconds = 1, ScrollSeconds = 0.2f;
    static constexpr float Gone = 20, Whole = 50; // how near to an arrow a box is faded out, and whole

    std::vector<Ref<DailyTaskGiftBox>> _giftBoxes;
    Child<ScrollView> _scrollRect{this, "track"};
    Child<YmProgressBarImage> _progress{this, "track/Viewport/Content/fill"};
    Child<Node> _leftArrow{this, "arrow_left"}, _rightArrow{this, "arrow_right"};
    Child<Text> _scoreText{this, "score"};
    Tap m_OnLeft{this, "arrow_left", &DailyTaskWeekBar::OnLeft}, m_OnRight{this, "arrow_right", &DailyTaskWeekBar::OnRight};

    bool Scrolls(const DailyTaskGiftBox& box) const { return box.GetNode()->Parent() == _scrollRect->m_Content.Get(); }
    void ScrollTo(float end) {
        auto place = [this](float x) { _scrollRect->SetNormalisedPosition({x, 0}); };
        Tween::Value(*this, _scrollRect->NormalisedPosition().x, end, ScrollSeconds, place, Ease::InOutQuart);
    }
    void OnLeft() { ScrollTo(0); }
    void OnRight() { ScrollTo(1); }

    void OnScrollValueChanged() {
        const float offset = _scrollRect->Offset().x, view = _scrollRect->GetNode()->Size().x;
        const float scrolled = -offset / (_scrollRect->m_Content->Size().x - view);
        _leftArrow->SetActive(scrolled > 0.01f);
        _rightArrow->SetActive(scrolled < 0.99f);
        for (auto& box : _giftBoxes) {
            const float x = box->GetNode()->Position().x + offset; // the arrows stand on the view's edges
            if (Scrolls(*box)) box->SetAlpha((std::min(x, view - x) - Gone) / (Whole - Gone));
        }
    }
};
