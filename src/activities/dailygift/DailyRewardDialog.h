#pragma once
#include "economy/booking/Reward.h"
#include "ui/dialogs/YmUIDialog.h"

// The day's gifts pop up where their card lay, and fly to the bar.
class DailyRewardDialog final : public YmUIDialog {
    DIALOG(DailyRewardDialog, "Assets/Kitchen/Act_DailyBonus/map/Prefab/popup_daily_award.prefab")
public:
    static Task<> ShowReward(Receipt receipt, glm::vec3 startPosition); // ends when they have landed

    void OnConfig() override;
    void OnShowed() override;
    bool OnEscapePressed() override { return true; }

private:
    std::optional<Reward> m_Gifts; // until they are laid out
    glm::vec3 _startPosition{0};
    Child<Node> _content{this, "place/content"}, m_Place{this, "place"}, m_Rays{this, "place/rays"}, m_CellPattern{this, "cell"};

    Task<> ShowRewards(Reward gifts);
};
