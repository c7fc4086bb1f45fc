#pragma once
#include "engine/layout/ScrollView.h"
#include "ui/dialogs/YmUIDialog.h"

class PackPropsItem;

// The bag: a cell for each item that the player holds. It only shows.
class Knapsack final : public YmUIDialog {
    DIALOG(Knapsack, "Assets/Kitchen/UI_Pub/Prefab/Knapsack/popup_knapsack.prefab")
public:
    static Task<> Show();

    Task<> OnLoadRes(bool comesBack) override;
    void OnShow() override;
    void OnShowed() override;

private:
    Child<ScrollView> _scrollRect{this, "Bg/content/mask/ScrollView"};
    Child<Node> _emptyTips{this, "Bg/content/empty_text"};
    Tap m_OnClose{this, "Bg/btn_close", &Knapsack::OnCloseBtnClicked};

    void OnPropsItemClicked(PackPropsItem& cell);
};
