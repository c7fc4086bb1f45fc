#include "activities/winstreak/WinStreakEntry.h"

#include "engine/core/Service.h"
#include "level/control/LevelStart.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/YmSaveManager.h"

bool WinStreakEntry::PopsUp(const PopupDataConfig& row) const {
    if (m_Streak.HasGifts()) return OwesGift() || !m_Streak.m_Introduced;
    return !m_Streak.m_Introduced && PopupEntry::PopsUp(row);
}

void WinStreakEntry::TurnRound(PopupDataConfig& row) {
    PopupEntry::TurnRound(row);
    if (!m_Streak.HasGifts() && m_Streak.Wins() == 0) m_Streak.ResetAwardStatus();
}

bool WinStreakEntry::AddScore(PopupDataConfig&, int wins) {
    return AllOrNothing::Write([&] {
        while (wins-- > 0) m_Streak.CountWin();
    });
}

// ---------------------------------------------------------------- after its end

void WinStreakEntry::AfterRestart(PopupDataConfig&) {
    PayDueGifts();
    m_Streak.NewRun();
}

void WinStreakEntry::PayDueGifts() {
    while (auto paid = OwesGift() ? m_Streak.Due()->Claim(m_Streak.Kind().source) : std::nullopt) PaidLate(*paid);
}

// ---------------------------------------------------------------- in a level

std::vector<LevelAward> WinStreakEntry::OnWin(const LevelStart& start) {
    m_BeforeResult.reset();
    const auto latest = MapPlace::Latest(); // the win's star is on the map by now
    if (!start.params.isBlueLevel || !latest || !Row()->IsActiveWin(latest->world, latest->kitchen, latest->level, latest->stars))
        return {};
    m_BeforeResult = m_Streak.Now();
    Report(true);
    m_Streak.CountWin();
    return {};
}

void WinStreakEntry::OnLose(const LevelStart& start) {
    m_BeforeResult.reset();
    if (!start.params.isBlueLevel) return;
    m_BeforeResult = m_Streak.Now();
    Report(false);
    m_Streak.Break();
}

void WinStreakEntry::OnClearAllActData(const LevelStart& start) {
    if (start.params.isBlueLevel) m_Streak.Break();
}

std::vector<Ym_ActFightConfirmCheck> WinStreakEntry::ConfirmChecks(const LevelStart& start) const {
    if (!start.params.isBlueLevel || m_Streak.Wins() < 1) return {};
    const StreakKind& kind = m_Streak.Kind();
    if (*kind.stake) return {{.Order = kind.order, .items = {{.Icon = kind.Key(kind.stake)}}}};
    return {{.Order = kind.order, .warning = kind.Key(kind.warning), .panel = kind.Key(kind.panel)}};
}

// ---------------------------------------------------------------- analytics hear of the cake alone

void WinStreakEntry::Report(bool won) const {
    if (m_Streak.Kind().type == StreakType::叠蛋糕) ZRAPro_SGameEvent::Instance().SendEvent_LevelEnterWinningstreak(won);
}

namespace {
struct NextAwards final : WinStreakAwards {
    std::optional<WinStreakAward> GetAvailableAward(int activity) override {
        auto* row = NameOf(StreakType(activity)).empty() ? nullptr : WinStreakDataManager(StreakType(activity)).GetAvailableAward();
        return row ? std::optional(WinStreakAward{row->phase, row->level, row->Current().description}) : std::nullopt;
    }
};
const AtGameStart awards([] { Service<WinStreakAwards>::Set(&Instances::Of<NextAwards>()); });
} // namespace
