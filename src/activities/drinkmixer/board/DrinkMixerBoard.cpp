#include "activities/drinkmixer/board/DrinkMixerBoard.h"

#include "activities/drinkmixer/board/MixerSounds.h"
#include "foundation/scene/CurvedFlight.h"

static constexpr float HopsApart = 0.1f, PouredApart = 0.3f; // seconds

void DrinkMixerBoard::Show(const std::vector<MixerRound>& rounds, const std::vector<int>& colors) {
    Bind(*GetNode());
    _tableContainer->SetBottleTouchedCallback(m_OnTableBottle);
    for (const MixerRound& round : rounds) AddRoundItem(round, m_RoundPattern->Size().y);
    _tableContainer->UpdateView(rounds.back(), colors);
}

void DrinkMixerBoard::AddRoundItem(const MixerRound& round, float rise) {
    for (auto& earlier : _roundContainer->Children()) earlier->SetPosition(glm::vec2(earlier->Position()) + glm::vec2(0, rise));
    Node* row = Copy(*m_RoundPattern, _roundContainer);
    row->SetActive(true);
    FitRounds();
    _currentRoundItem = row->Get<RoundItem>();
    _currentRoundItem->SetRecord(round, *_tableContainer, m_OnPlacedBottle);
}

void DrinkMixerBoard::FitRounds() {
    const float top = _roundContainer->Child(0)->Position().y + m_RoundPattern->Size().y;
    _roundContainer->SetSize({_roundContainer->Size().x, std::max(top, _scrollRect->GetNode()->Size().y)});
}

// ---------------------------------------------------------------- the player's moves

Task<bool> DrinkMixerBoard::Fly(Ref<BottleItem> bottle, glm::vec2 to, float scale, bool isUp) {
    const glm::vec2 lean(to.x > bottle->GetNode()->WorldPosition().x ? -0.5f : 0.5f, isUp ? 1 : -0.5f);
    YmKitchenSoundsManager::Play(MixerSounds::Hops);
    ++m_Flying;
    const bool landed = co_await CurvedFlight{.to = to, .bends = {to + lean}, .scale = scale}.Start(*bottle->GetNode());
    --m_Flying;
    if (landed) YmKitchenSoundsManager::Play(MixerSounds::Lands);
    co_return landed;
}

Task<> DrinkMixerBoard::Place(int color, int index) {
    _scrollRect->StopMovement();
    _scrollRect->SetOffset({0, 0});
    const Ref<DrinkMixerStage> stage(&CurrentRound().Stage(index));
    BottleItem& home = _tableContainer->GetBottleItemByColor(color);
    const Ref<BottleItem> bottle(&home.CopyInto(*m_Air));
    home.GetNode()->SetActive(false);
    if (co_await Fly(bottle, stage->GetBottlePosition(), DrinkMixerStage::BottleScale, true)) stage->PlaceBottleManual(*bottle);
}

Task<> DrinkMixerBoard::TakeBack(int color) {
    const Ref<BottleItem> bottle = CurrentRound().StageOf(color).GiveBack(), home(&_tableContainer->GetBottleItemByColor(color));
    bottle->GetNode()->SetParent(m_Air);
    if (!co_await Fly(bottle, home->GetNode()->WorldPosition(), 1, false)) co_return;
    bottle->GetNode()->Destroy();
    home->GetNode()->SetActive(true);
    home->PlayAnimation("bottle_shake");
}

// ---------------------------------------------------------------- after a check

Task<> DrinkMixerBoard::SlideIn(MixerRound round, float rise, float seconds) {
    AddRoundItem(round, rise);
    _scrollRect->SetEnabled(false);
    _scrollRect->SetOffset({0, -rise});
    if (co_await Tween::MoveAnchored(*_roundContainer, {0, 0}, seconds, Ease::InOutQuart)) _scrollRect->SetEnabled(true);
}

Task<> DrinkMixerBoard::OnCheckResuleFailed(MixerRound next, std::vector<int> colors) {
    co_await SlideIn(next, m_RoundPattern->Size().y, 0.5f);
    if (Alive()) co_await _tableContainer->ShowInAnimation(next, colors);
}

Task<> DrinkMixerBoard::ShowNextLevel(MixerRound round, std::vector<int> colors) {
    _containerAnimator->Play("container_in");
    co_await SlideIn(round, _scrollRect->GetNode()->Size().y, 1);
    if (!Alive()) co_return;
    while (_roundContainer->ChildCount() > 1) _roundContainer->Child(0)->Destroy();
    FitRounds();
    co_await _tableContainer->ShowInAnimation(round, colors);
}

// ---------------------------------------------------------------- mixing

Task<> DrinkMixerBoard::OnCheckResuleSucceed() {
    const std::vector<Ref<BottleItem>> bottles = CurrentRound().GetBottleItems();
    std::vector<Task<>> hops;
    for (auto& bottle : bottles) hops.push_back(Hop(bottle->GetNode(), int(hops.size())));
    for (Task<>& hop : hops) co_await hop;
    co_await ShowBottlesFlyAnimation(bottles);
    if (Alive()) co_await ShowContainerAndRoleAnimation();
}

Task<> DrinkMixerBoard::ShowBottlesFlyAnimation(std::vector<Ref<BottleItem>> bottles) {
    std::vector<Task<>> pours;
    for (auto& bottle : bottles) pours.push_back(Pour(bottle, int(pours.size())));
    for (Task<>& pour : pours) co_await pour;
}

Task<> DrinkMixerBoard::ShowContainerAndRoleAnimation() {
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
    co_await Seconds(float(index) * HopsApart);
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
    const CurvedFlight flight{.to = to, .seconds = 0.5f, .bends = {to + glm::vec2(0.5f, needFlip ? 3 : -3)}, .scale = scale};
    if (!co_await flight.Start(*bottle->GetNode())) co_return;
    if (needFlip) bottle->GetNode()->SetScale({-scale, scale, 1});
    YmKitchenSoundsManager::Play(MixerSounds::Pours);
    if (co_await bottle->PlayAnimation("bottle_water")) bottle->GetNode()->Destroy();
}
