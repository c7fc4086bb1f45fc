/*
 * Places the rows of a board and moves the player's row from the place shown last to the present
 * one. Show must come first: it creates the rows and sets m_Slot, and MoveToPlace then picks Hop
 * or Travel, which change m_Slot bit by bit. AdjustPlayerItemPosition works out the player's
 * position from m_Slot, the scroll offset and m_Lifted, so it has to run after a change to any of
 * them.
 */
#include "activities/leaderboard/pages/RankingList.h"

#include "engine/motion/Tween.h"

namespace {

constexpr float Spacing = 10, Raised = 1.1f;
constexpr float Quick = 0.3f, Slow = 0.5f, APlace = 0.05f; // seconds
constexpr int AtAnEnd = 3;                                 // places among which the list needn't roll
const Ease Smooth = Ease::InOutQuart;

void Put(Node& row, glm::vec2 fromTop) {
    Rect rect = row.GetRect();
    rect.position = fromTop;
    row.SetRect(rect);
}

} // namespace

// With rows 100 high slot 1 has its middle at 60 and slot 2 at 170. Fractions lie between, which
// the moving row uses.
float RankingList::Depth(float slot) const { return Spacing + RowHeight() / 2 + (slot - 1) * (RowHeight() + Spacing); }

bool RankingList::ShowsPlace() const {
    const float place = Depth(m_Slot) - _scrollRect->Offset().y, half = RowHeight() / 2;
    return half <= place && place <= ViewHeight() - half;
}

// Rivals leave the player's slot free: with the player in 3, index 1 is in slot 2 and index 2 in
// slot 4.
glm::vec2 RankingList::PlaceOfRival(size_t index, int playersSlot) const {
    const int slot = int(index) + 1;
    return {0, -Depth(float(slot < playersSlot ? slot : slot + 1))};
}

// ---------------------------------------------------------------- at rest

void RankingList::Show(const std::vector<YmLocRankDataAI>& entries, const CompetitionManager::Rewards& bands, int lastShown) {
    // Asked before m_Slot changes below, since it is about the place the reader saw until now.
    const bool follows = !m_Content || ShowsPlace();
    // Rows are made once, for the number of the first entries; more rivals later would throw at
    // `at`.
    if (!m_Content) CreateUserItems(int(entries.size()) - 1);
    for (size_t rival = 0; const YmLocRankDataAI& entry : entries) {
        (entry.IsPlayer ? *_playerItem : *m_Rivals.at(rival++)).UpdateView(entry, bands);
        if (entry.IsPlayer) m_Place = entry.Rank;
    }
    const int slot = lastShown > 0 ? std::min(lastShown, Count()) : m_Place;
    _playerItem->UpdateRank(slot);
    m_Slot = float(slot);
    for (size_t i = 0; i < m_Rivals.size(); ++i) Put(*m_Rivals[i]->GetNode(), PlaceOfRival(i, slot));

    if (!follows) return AdjustPlayerItemPosition();
    const float lastInView = Depth(m_Slot) + RowHeight() / 2 + Spacing - ViewHeight();
    // A row that is already at its place is scrolled to just above the lower edge; one that has
    // yet to move is centred on its old slot, so the move starts in sight.
    ScrollTo(lastShown <= 0 ? 0 : slot == m_Place ? std::clamp(lastInView, 0.f, MostScroll()) : Centred(slot));
}

void RankingList::CreateUserItems(int rivals) {
    Bind(*GetNode());
    auto onGift = [this](RankingRow& row) {
        if (_giftBoxClickCallback && (!m_Taps || row.Rank() <= m_Taps)) _giftBoxClickCallback(row);
    };
    _playerItem->_giftBoxClickCallback = onGift;
    for (int i = 1; i <= rivals; ++i) {
        Node* node = Copy(*m_Pattern, m_Content);
        node->SetName(fmt::format("rival_{}", i));
        m_Rivals.emplace_back(node->Get<RankingRow>())->_giftBoxClickCallback = onGift;
    }
    m_Content->SetSize({m_Content->Size().x, float(Count()) * (RowHeight() + Spacing) + Spacing});
    _scrollRect->m_Vertical = MostScroll() > 0;
    Own(_scrollRect->m_OnMoved.Add([this](glm::vec2) { AdjustPlayerItemPosition(); }));
}

void RankingList::ScrollTo(float scroll) {
    _scrollRect->StopMovement();
    _scrollRect->SetOffset({0, scroll});
    AdjustPlayerItemPosition();
}

void RankingList::AdjustPlayerItemPosition() {
    const float scroll = _scrollRect->Offset().y, half = RowHeight() / 2;
    // In a view 500 high with rows of 100, a row whose place is at 720 is held at 450, whole at
    // the lower edge.
    const float pinned = std::clamp(Depth(m_Slot) - scroll, half, ViewHeight() - half);
    Put(*_playerItem->GetNode(), {0, -std::lerp(pinned, ViewHeight() / 2, m_Lifted)});

    for (size_t i = 0; i < m_Rivals.size(); ++i) { // each is in one of two slots; those out of sight cost nothing
        const float upper = Depth(float(i + 1)) - scroll, lower = Depth(float(i + 2)) - scroll;
        m_Rivals[i]->GetNode()->SetActive(lower > -RowHeight() && upper < ViewHeight() + RowHeight());
    }
}

// ---------------------------------------------------------------- on the move

Task<> RankingList::MoveToPlace() {
    const int from = _playerItem->Rank();
    if (from == m_Place) co_return;
    // Of 20 places, a move from 3 to 1 or from 17 to 20 hops, and one from 10 to 5 travels. A
    // reader who has scrolled away from the place gets the hop too, which then leaves the scroll
    // alone.
    const bool near =
        !ShowsPlace() || MostScroll() == 0 || std::max(from, m_Place) <= AtAnEnd || std::min(from, m_Place) >= Count() - AtAnEnd;
    co_await (near ? Hop() : Travel());
}

void RankingList::MakeRoom(float seconds) {
    for (size_t i = 0; i < m_Rivals.size(); ++i) Tween::MoveAnchored(*m_Rivals[i]->GetNode(), PlaceOfRival(i, m_Place), seconds, Smooth);
}

Task<> RankingList::Hop() {
    if (ShowsPlace()) ScrollTo(Centred(m_Place));
    if (!co_await Tween::Scale(*_playerItem->GetNode(), Raised, Quick, Smooth)) co_return;
    MakeRoom(Quick);
    auto pass = [this](float slot) {
        m_Slot = slot;
        _playerItem->UpdateRank(int(std::lround(slot)));
        AdjustPlayerItemPosition();
    };
    if (co_await Tween::Value(*this, m_Slot, float(m_Place), Slow, pass, Smooth)) co_await Drop();
}

Task<> RankingList::Travel() {
    auto lift = [this](float lifted) {
        m_Lifted = lifted;
        AdjustPlayerItemPosition();
    };
    Tween::Scale(*_playerItem->GetNode(), Raised, Quick, Smooth);
    if (!co_await Tween::Value(*this, 0.f, 1.f, Quick, lift, Smooth)) co_return;

    MakeRoom(Slow);
    // Start slot and scroll are captured once, because each step changes both and would otherwise
    // blend from its own result.
    auto roll = [this, from = m_Slot, scroll = _scrollRect->Offset().y](float part) {
        m_Slot = std::lerp(from, float(m_Place), part);
        _playerItem->UpdateRank(int(std::lround(m_Slot)));
        ScrollTo(std::lerp(scroll, Centred(m_Place), part));
    };
    // 40 places take 2 seconds; 10 or fewer take half a second.
    if (!co_await Tween::Value(*this, 0.f, 1.f, std::max(Slow, std::abs(float(m_Place) - m_Slot) * APlace), roll, Smooth)) co_return;

    // Not awaited, so the row sinks to its slot while it bounces.
    Tween::Value(*this, 1.f, 0.f, Quick, lift, Smooth);
    co_await Drop();
}

Task<> RankingList::Drop() {
    constexpr std::pair<float, float> bounce[] = {{0.98f, 0.15f}, {1.02f, 0.1f}, {1, 0.1f}}; // scale, seconds
    for (auto [scale, seconds] : bounce)
        if (!co_await Tween::Scale(*_playerItem->GetNode(), scale, seconds, Smooth)) co_return;
}
