#include "activities/drinkmixer/board/DrinkMixerBoard.h"

#include "activities/drinkmixer/board/MixerSounds.h"
#include "activities/frame/CurvedFlight.h"

namespace {

constexpr float MostApart = 132;                            // pixels between neighbours
constexpr float OneAfterAnother = 0.1f, PouredApart = 0.3f; // seconds

float PlaceInRow(size_t index, size_t count, const Node& row) {
    return (float(index) - float(count - 1) / 2) * std::min(MostApart, row.Size().x / float(count));
}

Task<> All(std::vector<Task<>> tasks) {
    for (Task<>& task : tasks) co_await task;
}

} // namespace

void DrinkMixerBoard::Show(const std::vector<MixerRound>& rounds, const std::vector<int>& colors) {
    Bind(*GetNode());
    for (BottleItem* bottle : _tableContainer->FindAllIn<BottleItem>(Search::All))
        bottle->m_Touched = [this, color = bottle->Color] { m_OnTableBottle(color); };
    for (const MixerRound& round : rounds) AddRoundItem(round, m_RoundPattern->Size().y);
    LayTable(rounds.back(), colors);
}

BottleItem& DrinkMixerBoard::GetBottleItemByColor(int color) const {
    return *_tableContainer->Find(std::to_string(color))->Get<BottleItem>();
}

void DrinkMixerBoard::AddRoundItem(const MixerRound& round, float rise) {
    for (auto& earlier : _roundContainer->Children()) earlier->SetPosition(glm::vec2(earlier->Position()) + glm::vec2(0, rise));
    Node* row = Copy(*m_RoundPattern, _roundContainer);
    row->SetActive(true);
    FitRounds();

    m_Stages.clear();
    for (int entry : round.entries) {
        Node* node = Copy(*m_StagePattern, row);
        node->SetName(fmt::format("stage_{}", m_Stages.size() + 1));
        node->SetPosition(glm::vec2(PlaceInRow(m_Stages.size(), round.entries.size(), *row), node->Position().y));
        node->SetActive(true);
        DrinkMixerStage& stage = *m_Stages.emplace_back(node->Get<DrinkMixerStage>());
        stage.Bind(*node);

        const int color = MixerRound::ColorOf(entry), mark = MixerRound::MarkOf(entry);
        if (entry == MixerRound::Empty) continue;
        if (mark == MixerRound::Wrong) stage.PlaceErrorIcon(color);
        else if (mark == MixerRound::Placed) Stand(GetBottleItemByColor(color).CopyInto(*m_Air), stage);
        else {
            stage.PlaceBottle(GetBottleItemByColor(color).CopyInto(*m_Air));
            stage.ShowCorrect();
        }
    }
}

void DrinkMixerBoard::FitRounds() {
    const float top = _roundContainer->Child(0)->Position().y + m_RoundPattern->Size().y;
    _roundContainer->SetSize({_roundContainer->Size().x, std::max(top, _scrollRect->GetNode()->Size().y)});
}

// A bottle that was only placed keeps its gap.
std::vector<BottleItem*> DrinkMixerBoard::LayTable(const MixerRound& round, const std::vector<int>& colors) {
    std::vector<BottleItem*> open;
    for (BottleItem* bottle : _tableContainer->FindAllIn<BottleItem>(Search::All)) {
        const bool isOpen = std::ranges::count(colors, bottle->Color) && !std::ranges::count(round.entries, bottle->Color);
        bottle->GetNode()->SetActive(isOpen && !round.Holds(bottle->Color));
        if (isOpen) open.push_back(bottle);
    }
    for (size_t i = 0; i < open.size(); ++i)
        open[i]->GetNode()->SetPosition(glm::vec2(PlaceInRow(i, open.size(), *_tableContainer), open[i]->GetNode()->Position().y));
    return open;
}

// ---------------------------------------------------------------- the player's moves

void DrinkMixerBoard::Stand(BottleItem& bottle, DrinkMixerStage& stage) {
    stage.PlaceBottle(bottle);
    bottle.m_Touched = [this, color = bottle.Color] { m_OnPlacedBottle(color); };
}

Task<bool> DrinkMixerBoard::Fly(Ref<BottleItem> bottle, glm::vec2 to, float scale, bool isUp) {
    const glm::vec2 lean(to.x > bottle->GetNode()->WorldPosition().x ? -0.5f : 0.5f, isUp ? 1 : -0.5f);
    YmKitchenSoundsManager::Play(MixerSounds::Hops);
    ++m_Flying;
    const bool landed = co_await CurvedFlight{.to = to, .control = to + lean, .scale = scale}.Start(*bottle->GetNode());
    --m_Flying;
    if (landed) YmKitchenSoundsManager::Play(MixerSounds::Lands);
    co_return landed;
}

Task<> DrinkMixerBoard::Place(int color, int index) {
    _scrollRect->StopMovement();
    _scrollRect->SetOffset({0, 0});
    const Ref<DrinkMixerStage> stage = m_Stages.at(size_t(index));
    const Ref<BottleItem> bottle(&GetBottleItemByColor(color).CopyInto(*m_Air));
    GetBottleItemByColor(color).GetNode()->SetActive(false);
    if (!co_await Fly(bottle, stage->GetBottlePosition(), DrinkMixerStage::BottleScale, true)) co_return;
    Stand(*bottle, *stage);
    bottle->PlayAnimation("bottle_shake");
}

Task<> DrinkMixerBoard::TakeBack(int color) {
    auto stage = std::ranges::find_if(m_Stages, [&](auto& one) { return one->Bottle && one->Bottle->Color == color; });
    const Ref<BottleItem> bottle = (*stage)->GiveBack(), home(&GetBottleItemByColor(color));
    bottle->m_Touched = nullptr;
    bottle->GetNode()->SetParent(m_Air);
    if (!co_await Fly(bottle, home->GetNode()->WorldPosition(), 1, false)) co_return;
    bottle->GetNode()->Destroy();
    home->GetNode()->SetActive(true);
    home->PlayAnimation("bottle_shake");
}

// ---------------------------------------------------------------- after a check

Task<> DrinkMixerBoard::ShowResult(MixerRound judged) {
    std::vector<Task<>> stages;
    for (size_t i = 0; i < m_Stages.size(); ++i) {
        if (m_Stages[i]->Bottle) m_Stages[i]->Bottle->m_Touched = nullptr;
        stages.push_back(m_Stages[i]->ShowResult(MixerRound::MarkOf(judged.entries[i]) == MixerRound::Right, float(i) * OneAfterAnother));
    }
    return All(std::move(stages));
}

std::vector<Ref<Node>> DrinkMixerBoard::GuideNodes(const MixerRound& judged, MixerRound::Mark mark) const {
    std::vector<Ref<Node>> nodes;
    for (size_t i = 0; i < m_Stages.size(); ++i)
        if (MixerRound::MarkOf(judged.entries[i]) == mark) nodes.emplace_back(m_Stages[i]->GuideNode());
    return nodes;
}

Task<> DrinkMixerBoard::SlideIn(MixerRound round, float rise, float seconds) {
    AddRoundItem(round, rise);
    _scrollRect->SetEnabled(false);
    _scrollRect->SetOffset({0, -rise});
    if (co_await Tween::MoveAnchored(*_roundContainer, {0, 0}, seconds, Ease::InOutQuart)) _scrollRect->SetEnabled(true);
}

Task<> DrinkMixerBoard::ShowInAnimation(MixerRound round, std::vector<int> colors) {
    YmKitchenSoundsManager::Play(MixerSounds::Hops);
    std::vector<Completion<bool>> hops;
    for (BottleItem* bottle : LayTable(round, colors)) hops.push_back(bottle->PlayAnimation("bottle_in"));
    for (auto& hop : hops) co_await hop;
}

Task<> DrinkMixerBoard::ShowNextRound(MixerRound round, std::vector<int> colors) {
    co_await SlideIn(round, m_RoundPattern->Size().y, 0.5f);
    if (Alive()) co_await ShowInAnimation(round, colors);
}

Task<> DrinkMixerBoard::ShowNextLevel(MixerRound round, std::vector<int> colors) {
    _containerAnimator->Play("container_in");
    co_await SlideIn(round, _scrollRect->GetNode()->Size().y, 1);
    if (!Alive()) co_return;
    while (_roundContainer->ChildCount() > 1) _roundContainer->Child(0)->Destroy();
    FitRounds();
    co_await ShowInAnimation(round, colors);
}

// ---------------------------------------------------------------- mixing

Task<> DrinkMixerBoard::MixDrink() {
    std::vector<Ref<BottleItem>> bottles;
    for (auto& stage : m_Stages) bottles.push_back(std::exchange(stage->Bottle, nullptr));
    std::vector<Task<>> hops, pours;
    for (auto& bottle : bottles) hops.push_back(Hop(bottle->GetNode(), int(hops.size())));
    co_await All(std::move(hops));
    for (auto& bottle : bottles) pours.push_back(Pour(bottle, int(pours.size())));
    co_await All(std::move(pours));
    if (!Alive()) co_return;

    _containerAnimator->Play("container_out");
    if (!co_await _containerAnimator->End("container_out")) co_return;
    YmKitchenSoundsManager::Play(MixerSounds::Shaken);
    _roleSkeleton->SetMix("idle_1", "idle_2", 0.2f);
    _roleSkeleton->Play("idle_2");
    _roleSkeleton->Queue("idle_1", true);
    co_await Until([this] { return !Alive() || _roleSkeleton->Playing() != "idle_2"; });
}

Task<> DrinkMixerBoard::Hop(Ref<Node> bottle, int index) {
    bottle->SetParent(m_Air);
    co_await Seconds(float(index) * OneAfterAnother);
    if (!bottle) co_return;
    YmKitchenSoundsManager::Play(MixerSounds::Hops);
    Tween::Scale(*bottle, 1.2f, 0.2f, Ease::InQuad);
    co_await Tween::Move(*bottle, glm::vec2(bottle->Position()) + glm::vec2(0, 70), 0.4f, Ease::OutBack);
}

// From the left and the right of the shaker in turn.
Task<> DrinkMixerBoard::Pour(Ref<BottleItem> bottle, int index) {
    co_await Seconds(float(index) * PouredApart);
    if (!bottle) co_return;
    const bool needFlip = index % 2 == 0;
    const glm::vec2 to = _dumpPositons->Child(index % 2)->WorldPosition();
    const float scale = DrinkMixerStage::BottleScale;
    YmKitchenSoundsManager::Play(MixerSounds::Hops);
    const CurvedFlight flight{.to = to, .seconds = 0.5f, .control = to + glm::vec2(0.5f, needFlip ? 3 : -3), .scale = scale};
    if (!co_await flight.Start(*bottle->GetNode())) co_return;
    if (needFlip) bottle->GetNode()->SetScale({-scale, scale, 1});
    YmKitchenSoundsManager::Play(MixerSounds::Pours);
    if (co_await bottle->PlayAnimation("bottle_water")) bottle->GetNode()->Destroy();
}
