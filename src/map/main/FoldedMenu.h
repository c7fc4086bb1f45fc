#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"

// "More" in the map's corner: it unfolds a strip with the settings and the bag. It starts shown and folded.
class FoldedMenu final : public Component, public Bound {
    COMPONENT(FoldedMenu)
public:
    enum class FoldEvent { TRIGGER = 1, ANI_BEGIN = 2, ANI_END = 3 };
    using OnMenuStatusChanged = std::function<void(bool folded, FoldEvent foldEvent)>;

    OnMenuStatusChanged Delegate;
    bool IsMenuExpand = false;

    void Fold() { MoveTo(true); } // both without a sound
    void Expand() { MoveTo(false); }
    void Show();
    void Hide();

    void Awake() override { Bind(*GetNode()); }
    void OnEnable() override;

private:
    Child<Animator> _animator{this, ""};
    Tap _btnMore{this, "btn_more", &FoldedMenu::OnMoreClicked, {.quick = true}};
    Tap _btnSetting{this, "btn_setting", &FoldedMenu::OnSettingClicked};
    Tap _btnKnapsack{this, "btn_knapsack", &FoldedMenu::OnKnapsackClicked};

    void OnMoreClicked();
    void OnSettingClicked();
    void OnKnapsackClicked();
    void OnFoldStatusChange(bool folded);
    void MoveTo(bool folded);
    void Report(bool folded, FoldEvent event) const;
    Task<> ReportEnd(bool folded);
};
