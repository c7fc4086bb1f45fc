#pragma once
#include "economy/calendar/PopupBase.h"
#include "engine/motion/Animator.h"

// The week's seven cards. It is left by collecting today's, or, once that has been refused, by its close button.
class DailyBonusPopup final : public PopupBase {
    DIALOG(DailyBonusPopup, "Assets/Kitchen/Act_DailyBonus/map/Prefab/DailyBonus.prefab")
public:
    void Init(Node* node) override;
    void OnShowed() override;
    bool OnEscapePressed() override { return !m_Close->ActiveSelf() || PopupBase::OnEscapePressed(); }

private:
    int _currentDayIndex = 1;
    bool m_Collected = false;
    Child<Node> m_Close{this, "Bg/btn_close"}, m_CellPattern{this, "Bg/cell"};
    Child<YmUIButton> _btnGet{this, "Bg/btn_get"};
    Child<Animator> _openAnimator{this, "Bg/effect"};
    Tap m_OnGet{this, "Bg/btn_get", &DailyBonusPopup::OnGetBtnClicked};

    Node& Day(int day) const { return *Find(fmt::format("Bg/day_{}", day)); }
    void UpdateView();
    void ShowCollected(int day);
    Task<> Teach();
    void OnGetBtnClicked();
    Task<> ShowCollectionAnimation(Receipt receipt);
};
