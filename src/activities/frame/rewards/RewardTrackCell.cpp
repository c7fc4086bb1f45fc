#include "activities/frame/rewards/RewardTrackCell.h"

#include "activities/frame/rewards/FirstReward.h"

static constexpr float Faded = 0.45f;

Task<> RewardTrackCell::SetData(const Step& step) {
    if (!m_Card) Bind(*GetNode());
    const bool ready = step.state == State::Ready, taken = step.state == State::Taken;

    m_Gold->SetActive(step.boxed && !ready && !taken);
    _lockNode->SetActive(step.state == State::Locked);
    _availableNode->SetActive(ready);
    _obtainedNode->SetActive(taken);
    m_Tick->SetActive(taken);

    _levelText->SetText(std::to_string(step.number));
    _dotLight->SetActive(step.state == State::Current);
    _dotGreen->SetActive(ready || taken);
    m_Caption->SetText(ready ? "" : step.caption);
    _btnGet->SetActive(ready);
    return UpdateAwardProp(step);
}

Task<> RewardTrackCell::UpdateAwardProp(const Step& step) {
    _giftNode->GetNode()->SetActive(step.boxed);
    _propItem->GetNode()->SetActive(!step.boxed);
    m_Goods->m_Alpha = step.state == State::Taken ? Faded : 1;
    if (!step.boxed) co_await FirstReward::Show(*_propItem, step.reward);
}
