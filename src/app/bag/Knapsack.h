#pragma once
#include "engine/layout/ScrollView.h"
#include "ui/dialogs/BareDialog.h"

// The bag: a cell for each item that the player holds. It only shows.
class Knapsack final : public BareDialog {
    DIALOG(Knapsack, "Assets/Kitchen/UI_Pub/Prefab/Knapsack/popup_knapsack.prefab")
public:
    static Task<> Show();

    Task<> OnLoadRes(bool comesBack) override;
    void OnShowed() override;

private:
    Child<ScrollView> _scrollRect{this, "Bg/content/mask/ScrollView"};
    Child<Node> _emptyTips{this, "Bg/content/empty_text"};
    Tap m_OnClose{this, "Bg/btn_close", &Knapsack::OnCloseBtnClicked};
};
