#include "activities/deliveryrace/MiniLeaderBoardMainPage.h"
#include "activities/deliveryrace/MiniLeaderBoardManager.h"
#include "activities/leaderboard/RaceEntry.h"
#include "ui/words/TextId.h"

namespace {

const AssetKey flagIcon("Assets/Kitchen/UI_Float/Sprites/gq_wm_icon.png");
const TextId Invitations[MiniLeaderBoardManager::LastPhase] = {TextId{9303191}, TextId{9303192}, TextId{9303193}};

class MiniLeaderBoardEntry final : public RaceEntry {
    MiniLeaderBoardManager& Manager() const override { return MiniLeaderBoardManager::Instance(); }
    int MapReturnOrder() const override { return 60; }
    bool AddScore(PopupDataConfig&, int wins) override { return Manager().AddScore(wins); }

    void TurnRound(PopupDataConfig& row) override {
        Manager().ResetOldData();
        RaceEntry::TurnRound(row);
    }
    // Each period begins at the first stage, once a won one is paid.
    Round NextRound(PopupDataConfig&) override { return Manager().IsWon() ? Round::StaysClosed : Round::Restarts; }
    bool PopsUp(const PopupDataConfig& row) const override {
        const YmLocRankState state = GetCurrentRankState();
        const bool hasResult = state == YmLocRankState::超时结束 || state == YmLocRankState::玩家达成目标结束;
        return RaceEntry::PopsUp(row) && (!Manager().Opened() || hasResult);
    }
    Standing GetStanding(const PopupDataConfig& row) const override {
        Standing standing = RaceEntry::GetStanding(row);
        standing.rank = Manager().GetCurrentUserRanking(); // also after the end
        return standing;
    }

    EventEntryPopup::Invitation Invitation(PopupDataConfig& row) override {
        const int phase = Manager().GetCurrentPhase();
        return {.join = [this] { Manager().StartLocalRank(); },
                .next = [this, &row] { return OpenPage(row, false); },
                .shown = [this, phase] { Manager().Report("expo", phase); },
                .rules = {.key = MiniLeaderBoardMainPage::HowToPlay().key},
                .phase = phase,
                .description = Invitations[phase - 1]};
    }
    Task<> OpenPage(PopupDataConfig& row, bool automatic) override { return MiniLeaderBoardMainPage::Show(row, automatic); }

    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (Counts(start)) Manager().AddScore(1);
        return {};
    }
    Ym_ActFightConfirmCheck AtStake() const override { return {.Order = 120, .items = {{.Icon = flagIcon, .Count = 1}}}; }
};
const PopupEntry::Register<MiniLeaderBoardEntry> miniLeaderBoard;

} // namespace
