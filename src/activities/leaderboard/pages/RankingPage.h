#pragma once
#include "activities/frame/rewards/GiftBar.h"
#include "activities/leaderboard/pages/CompetitionPage.h"
#include "activities/leaderboard/pages/RankingList.h"
#include "ui/dialogs/Entrance.h"

// A competition's page, on the kit's <ranking-page>: its ranking, and the bar of its phases if it has any. Once the
// competition is over, also under the player's eyes, it pays what is owed and goes on showing the final list.
class RankingPage final : public CompetitionPage {
    DIALOG(RankingPage)
public:
    struct Options {
        std::string key, rules; // its template, and that of its rules
        bool automatic = false;
        std::string entrance;                     // a state of its template; none: it comes as any popup
        std::function<void(Node& page)> updating; // the head's own move, as the player's row sets out
    };

    static Task<> Show(CompetitionManager& manager, Options options); // ends when the player is through; at once without a board

    void OnAnimationIn() override { PlayEntrance(this, *_animator, m_Options.entrance).Forget(); }
    void OnShowed() override;
    void OnClosed() override;

private:
    CompetitionManager* m_Manager = nullptr;
    Options m_Options;
    std::optional<DateTime> m_OpenTime; // by which it knows its board
    CompetitionManager::Rewards m_Phases;
    std::vector<GiftBar::Step> m_Steps;
    bool m_Begun = false;

    Child<Animator> _animator{this, ""};
    Child<RankingList> m_List{this, "Bg/list"};
    Child<GiftBar> _progress{this, "Bg/phases/bar", MayMiss};
    Child<Node> _failedText{this, "Bg/failed_text"}, _descriptionText{this, "Bg/description"};
    Child<Node> _btnPlay{this, "Bg/btn_play", MayMiss};
    Tap m_OnPlay{this, "Bg/btn_play", &RankingPage::OpenActivityLevelPopup, {.mayMiss = true}};

    EventRules::Sheet Rules() const override { return {m_Options.rules, m_Manager->GuideKey()}; }
    void OnDataAssigned() override;
    void OnTimeUp() override {} // the competition tells when it is over
    bool HasItsBoard() const;

    Task<> Run();
    Task<> UpdateView();
    void ShowList();
    void ShowEnd();

    // ---- gifts
    void OnUserItemGiftBoxClicked(RankingRow& row) { ShowGiftTips(*row.Gift().GetNode(), row.Band()->Gift()); }
    void UpdatePhaseRewardsAndProgress();
    void ShowBoxes(bool chime);
    Task<> CheckProgressAnimation();
    Task<> OnPhaseGiftBoxClicked(int step);
    Task<> ProcessLastCycleRewards();
    Task<> ProcessUserRankingReward();
};
