/*
 * Lays gift boxes along a progress bar and works out how full the bar is for a score. SetSteps
 * creates the boxes or reuses them, and sets each one's look from its state; taps go to m_OnTap
 * with the step's index. PercentAt only calculates, while SetPercent and GrowTo move the bar. Box
 * can be asked only for a step that SetSteps has laid out.
 */
#include "activities/frame/rewards/GiftBar.h"

#include "engine/core/Format.h"
#include "engine/motion/Tween.h"
#include "foundation/scene/YmGameObject.h"
#include "ui/dialogs/YmGameResManager.h"

static const AssetKey boxPicture("Assets/Kitchen/UI_Pub/Sprites/giftbox/gift{0}.png", "1,2,3,4,5,6");

std::string GiftBar::BoxPicture(int box) { return *Format(boxPicture, box); }
Node& GiftBar::Box(int step) const { return *_rewardContent->Child(step)->Find("icon"); }

void GiftBar::SetSteps(std::vector<Step> steps) {
    Bind(*GetNode());
    m_Steps = std::move(steps);
    const int count = int(m_Steps.size());
    // A box's place depends on the number of steps, so another count means building all of them
    // again. With the same count the nodes stay and only their look changes.
    if (_rewardContent->ChildCount() != count) YmGameObjectExtensions::RemoveChildren(*_rewardContent);
    for (int step = 0; step < count; ++step) {
        if (step == _rewardContent->ChildCount()) AddBox(step);
        UpdateView(*_rewardContent->Child(step), m_Steps[step]);
    }
}

void GiftBar::AddBox(int step) {
    Node* node = Copy(*m_Pattern, _rewardContent);
    node->SetName(fmt::format("gift_{}", step + 1));
    // Measured from the middle of the row: with 4 steps on a width of 400 the first box is at 400
    // * (0.25 - 0.5) = -100 and the last at 200, the right end.
    node->SetPosition(glm::vec2(_rewardContent->Size().x * (float(step + 1) / float(m_Steps.size()) - 0.5f), 0));
    node->SetActive(true);
    for (const char* button : {"icon", "get"})
        YmUIButton::BindEventTouched(*node->Find(button), WhileAlive(*this, [this, step] {
            if (m_OnTap) m_OnTap(step);
        }));
}

void GiftBar::UpdateView(Node& node, const Step& step) const {
    const bool ready = step.state == State::Ready, claimed = step.state == State::Claimed;
    YmGameResManager::SetSprite(*node.Find("icon")->Get<Image>(), BoxPicture(step.box));
    node.Find("txt")->Get<Text>()->SetText(std::to_string(step.target));
    // The number gives way to the claim button; with m_Claims off it stays visible on a ready box
    // too.
    node.Find("txt")->SetActive(!ready || !m_Claims);
    node.Find("get")->SetActive(ready && m_Claims);
    node.Find("glow")->SetActive(ready);
    node.Find("icon")->SetActive(!claimed);
    node.Find("tick")->SetActive(claimed);
    node.Get<Animator>()->SetBool("Ready", ready);
}

float GiftBar::PercentAt(int score) const {
    float shares = 0;
    int from = 0;
    for (const Step& step : m_Steps) {
        // Each step fills an equal share, however far apart the targets are, which must ascend.
        // For targets 10 and 30 a score of 20 gives 1 + 10 / 20 = 1.5 shares of 2, so 75. The
        // outer max keeps steps not yet begun from counting below 0.
        shares += score >= step.target ? 1 : std::max(0.f, float(score - from) / float(std::max(1, step.target - from)));
        from = step.target;
    }
    return m_Steps.empty() ? 0 : 100 * shares / float(m_Steps.size());
}

void GiftBar::SetPercent(float percent) {
    Bind(*GetNode());
    _progress->SetPercent(std::clamp(percent, 0.f, 100.f));
}

Task<> GiftBar::GrowTo(float percent, float seconds) {
    constexpr float NextToNothing = 0.1f;
    if (std::abs(percent - _progress->Percent) <= NextToNothing) co_return SetPercent(percent);
    co_await Tween::Value(*this, _progress->Percent, percent, seconds, [this](float now) { _progress->SetPercent(now); });
}
