#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/words/YmUILangText.h"

// Stands where a level pauses or ends: says how it went, and what can be done now.
class LevelPanel final : public YmUIDialog {
    DIALOG(LevelPanel, "Assets/Kitchen/UI_Pub/Prefab/level_panel.prefab")
public:
    enum class Moment { Paused, Won, Lost };
    Moment m_Moment = Moment::Paused;

    void OnStart() override;
    bool OnEscapePressed() override; // goes on after a pause; a result must be answered

private:
    Child<YmUILangText> m_Title{this, "Bg/title/Text"}, m_Goal{this, "Bg/well/goal"};
    Child<Node> m_Coins{this, "Bg/well/coins"};
    Child<Text> m_Dishes{this, "Bg/well/coins/dishes/amount/Text"}, m_Combos{this, "Bg/well/coins/combos/amount/Text"};
    Child<Node> m_RetryButton{this, "Bg/buttons/btn_retry"};
    Child<YmUILangText> m_MainText{this, "Bg/buttons/btn_main/Text"};
    Tap m_OnMain{this, "Bg/buttons/btn_main", &LevelPanel::OnMain};
    Tap m_OnRetry{this, "Bg/buttons/btn_retry", &LevelPanel::OnRetry};
    Tap m_OnQuit{this, "Bg/buttons/btn_quit", &LevelPanel::OnQuit};

    void ShowGoal();
    void OnMain(); // continue, play the next level, or retry
    void OnRetry();
    void OnQuit();
};
