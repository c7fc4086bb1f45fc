#pragma once
#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketRewardItem.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Tween.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/widgets/YmTweenProgressBar.h"

// Both rows of cards and the bar below them, on the page's scroll view. A card lights up only once the bar has passed it.
class GoldenTicketTrack final : public Component, public Bound {
    COMPONENT(GoldenTicketTrack)
public:
    void GenerateAwards(const std::function<void(GoldenTicketRewardItem&)>& tapped) {
        Bind(*GetNode());
        for (const GoldenTicketRewardConfig* card : Pass().GetCurrentActivityRewardConfigs()) {
            const Node& pattern = card->IsGolden() ? *_goldenItemPrefab : *_freeItemPrefab;
            auto& item = GoldenTicketRewardItem::Add(pattern, card->IsGolden() ? *_goldenAwardContent : *_freeAwardContent, *card);
            item.GetNode()->SetPosition(glm::vec2(card->level * Pitch, 0));
            item.OnItemClickCallback = tapped;
            _goldenTicketRewardItems.emplace_back(&item);
        }
        m_Passed = Pass().GetMainProgressLastLevel();
        _progress->SetPercent(Pass().GetSeen().barPercent);
        ScrollTo(Pass().GetSeen().scrollX);
    }

    void UpdateView() {
        const bool bought = Pass().IsGoldenTicketPackPurchased();
        for (auto& item : _goldenTicketRewardItems) UpdateCard(*item, bought);
    }

    Task<> CatchUp() { // from where the last visit ended
        const int tier = Pass().GetCurrentActLevel();
        const float ofNext = float(Pass().ScoreInTier()) / std::max(1, Pass().GetRewardTargetScoreByLevel(Pass().GetNextScoreLevel()));
        const glm::vec2 from(PlaceOf(m_Passed), Pass().GetSeen().barPercent),
            to(PlaceOf(tier), std::min(100.f, (tier + ofNext) * TierPercent));

        auto show = [this, tier](glm::vec2 now) {
            ScrollTo(now.x);
            _progress->SetPercent(now.y);
            constexpr float Nearly = 0.2f; // the bar's end meets the rim of the tier's dot
            while (m_Passed < tier && now.y / TierPercent + Nearly >= m_Passed + 1) PassTier();
        };
        show(from);
        if (co_await Tween::Value(*this, from, to, std::max(LeastSeconds, (tier - m_Passed) * TierSeconds), show, Ease::InOutQuart))
            Pass().SetSeen({.barPercent = to.y, .scrollX = to.x});
    }

    Task<> Sweep() { // from the last prize back to the first
        ScrollTo(RightEnd());
        co_await Seconds(SweepDelay);
        co_await Tween::Value(*this, RightEnd(), 0.f, SweepSeconds, [this](float x) { ScrollTo(x); }, Ease::InQuad);
    }

    void ScrollToStart() { ScrollTo(0); }
    GoldenTicketRewardItem& FirstCard() const { return *_goldenTicketRewardItems.front(); }
    Listeners<glm::vec2>& OnMoved() const { return _scrollRect->m_OnMoved; }

private:
    static constexpr float Pitch = 172;                                              // from card to card
    static constexpr float TierPercent = 100.f / GoldenTicketRewardConfig::LastTier; // of the bar
    static constexpr float TierSeconds = 0.5f, LeastSeconds = 1, SweepDelay = 0.2f, SweepSeconds = 1;

    std::vector<Ref<GoldenTicketRewardItem>> _goldenTicketRewardItems;
    int m_Passed = 0; // the last tier that the bar has passed

    Child<ScrollView> _scrollRect{this, ""};
    Child<Node> m_Content{this, "Viewport/Content"};
    Child<Node> _freeAwardContent{this, "Viewport/Content/awards_free"}, _freeItemPrefab{this, "Viewport/Content/awards_free/FreeItem"};
    Child<Node> _goldenAwardContent{this, "Viewport/Content/awards_golden"};
    Child<Node> _goldenItemPrefab{this, "Viewport/Content/awards_golden/GoldenItem"};
    Child<YmTweenProgressBar> _progress{this, "Viewport/Content/bar/inside"};

    void UpdateCard(GoldenTicketRewardItem& item, bool bought) const {
        using enum GoldenTicketRewardItem::State;
        const GoldenTicketRewardConfig& card = item.Config();
        const bool passed = card.level <= m_Passed;
        item.UpdateView(card.IsAwardObtained() ? Taken : card.IsGolden() && !bought ? Locked : passed ? Ready : Ahead, passed);
    }

    void PassTier() {
        Pass().UpdateMainProgressLastLevel(++m_Passed);
        Pass().SetSeen({.barPercent = m_Passed * TierPercent, .scrollX = PlaceOf(m_Passed)});
        for (auto& item : _goldenTicketRewardItems) {
            if (item->Config().level != m_Passed) continue;
            UpdateCard(*item, Pass().IsGoldenTicketPackPurchased());
            item->ShowDotAnimation();
        }
        YmKitchenSoundsManager::Play(Enum_CD11_Sounds_gt::Savora金券升级);
    }

    // Of the content, with that tier near the middle. It moves by whole columns: on a screen of any width they begin beside the
    // ticket, not under it.
    float PlaceOf(int tier) const {
        const float middle = _freeAwardContent->Position().x + tier * Pitch;
        return std::clamp(std::round((GetNode()->Size().x / 2 - middle) / Pitch) * Pitch, RightEnd(), 0.f);
    }
    float RightEnd() const { return std::min(0.f, GetNode()->Size().x - m_Content->Size().x); }
    void ScrollTo(float x) {
        _scrollRect->StopMovement();
        _scrollRect->SetOffset({x, 0});
    }
};
