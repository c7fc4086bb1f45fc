#pragma once
#include "activities/winstreak/pages/WinStreakPage.h"
#include "engine/motion/Tween.h"
#include "ui/words/YmUILangText.h"

// The cone, and a card for each row with the boosters that the next level starts with. They are paid with each win.
class WinStreakIceCreamPopup final : public WinStreakPage {
    DIALOG(WinStreakIceCreamPopup, "Assets/Kitchen/Act_WinStreakIceCream/map/Prefab/WinStreakIceCream.prefab")
public:
    static constexpr StreakType Type = StreakType::冰激凌挑战;
    WinStreakIceCreamPopup() : WinStreakPage(Type) {}

    // Pays the first reached card by hand, and its boosters fly off. Nothing starts it while the wins pay: it would pay twice.
    Task<> CheckAwardStatus();

    void OnClose(std::function<void()> completed = {}) override;

private:
    bool m_BoostersFly = false;
    Tween m_TipStays;
    Child<Node> contentNode{this, "Bg/content"}, m_Tip{this, "Bg/tips"}, m_Developer{this, "Bg/GM"};
    Child<Image> m_Cone{this, "Bg/cone"};
    Child<YmTweenProgressBar> _progressBar{this, "Bg/content/bar/inside"};
    Child<YmUILangText> m_TipText{this, "Bg/tips/group/Text"};
    Child<Text> m_Wins{this, "Bg/wins/Text"};
    Tap m_OnIncrease{this, "Bg/GM/increase", &WinStreakIceCreamPopup::OnIncreaseBtnClicked};
    Tap m_OnClear{this, "Bg/GM/clear", &WinStreakIceCreamPopup::OnClearBtnClicked};

    Node* Card(int level) const { return contentNode->Find(fmt::format("card{}", level)); }
    void UpdateView() override;
    void UpdateCard(Node& card, int level, const WinStreakConfig& row);
    float Percent() const;
    Task<> Present() override;
    void OnRewardItemClicked(int level);
    void OnInputMask() override { m_Tip->SetActive(false); }
    Task<> OnIncreaseBtnClicked() { return ShowWith(m_Streak.Wins() + 1); }
    Task<> OnClearBtnClicked() { return ShowWith(0); }
    Task<> ShowWith(int wins);
};
