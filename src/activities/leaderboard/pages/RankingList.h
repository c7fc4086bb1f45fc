#pragma once
#include "activities/leaderboard/pages/RankingRow.h"
#include "engine/layout/ScrollView.h"

// The places of a board: the kit's <ranking-list/>. It scrolls when they don't fit. The player's row lies above the others,
// and sticks to the edge when its place is out of sight.
//     m_List->Show(entries, bands, shownLastTime); co_await m_List->MoveToPlace();
class RankingList final : public Component, public Bound {
    COMPONENT(RankingList)
public:
    std::function<void(RankingRow&)> _giftBoxClickCallback;

    // By place. The player's row waits at `lastShown`; with 0 it is at its own, and the list at its top.
    // One that was open stays where its reader has scrolled, unless the player's place is in view: then the list follows it.
    void Show(const std::vector<YmLocRankDataAI>& entries, const CompetitionManager::Rewards& bands, int lastShown);
    Task<> MoveToPlace(); // also ends with the list
    RankingRow& Player() const { return *_playerItem; }

    void Describe(Fields& f) override { f("taps", &m_Taps); }

private:
    int m_Taps = 0;     // the boxes of so many first places answer; 0: all
    int m_Place = 0;    // the player's true one
    float m_Slot = 0;   // where its row is, in places
    float m_Lifted = 0; // 1: it hovers in the middle of the view
    std::vector<Ref<RankingRow>> m_Rivals;

    Child<ScrollView> _scrollRect{this, ""};
    Child<Node> m_Content{this, "Viewport/Content"}, m_Pattern{this, "UserItem"};
    Child<RankingRow> _playerItem{this, "player"};

    int Count() const { return int(m_Rivals.size()) + 1; }
    float RowHeight() const { return m_Pattern->Size().y; }
    float ViewHeight() const { return GetNode()->Size().y; }
    float Depth(float slot) const; // of its middle, below the content's top
    float MostScroll() const { return std::max(0.f, m_Content->Size().y - ViewHeight()); }
    float Centred(int slot) const { return std::clamp(Depth(float(slot)) - ViewHeight() / 2, 0.f, MostScroll()); }
    bool ShowsPlace() const; // and not only the row, at an edge
    glm::vec2 PlaceOfRival(size_t index, int playersSlot) const;

    void CreateUserItems(int rivals);
    void ScrollTo(float scroll);
    void AdjustPlayerItemPosition();
    void MakeRoom(float seconds);
    Task<> Hop();
    Task<> Travel();
    Task<> Drop();
};
