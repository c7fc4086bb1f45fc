#pragma once
#include "config/rewards/DailyTaskConfig.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/text/Text.h"

// A box on the week's bar. Its node is named after its row's id.
class DailyTaskGiftBox final : public Component, public Bound {
    COMPONENT(DailyTaskGiftBox)
public:
    const DailyTaskConfig* Config = nullptr;
    std::function<void(DailyTaskGiftBox&)> GiftClickCallback;

    YmRewardGift& Gift() const { return *_gift; }
    void SetAlpha(float alpha) { _canvasGroup->m_Alpha = std::clamp(alpha, 0.f, 1.f); }
    void UpdateView() {
        if (!_gift) Bind(*GetNode());
        const bool opened = Config->IsAwardObtained();
        _targetText->SetText(opened ? "" : std::to_string(Config->taget));
        _gift->GetNode()->SetActive(!opened);
        _tick->SetActive(opened);
    }

private:
    Child<CanvasGroup> _canvasGroup{this, ""};
    Child<YmRewardGift> _gift{this, "icon"};
    Child<Node> _tick{this, "tick"};
    Child<Text> _targetText{this, "target"};
    Tap m_OnTap{this, "", &DailyTaskGiftBox::OnTapped, {.scale = false}};

    void OnTapped() { GiftClickCallback(*this); }
};
