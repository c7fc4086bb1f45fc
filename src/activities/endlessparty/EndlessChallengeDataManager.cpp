#include "activities/endlessparty/EndlessChallengeDataManager.h"

#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"
#include "economy/calendar/PopupManager.h"
#include "platform/clock/YmTimeSystem.h"

bool EndlessChallengeRewardData::isAwardAvailable() const { return EndlessChallenge().m_Run.winsToday >= levelCount; }

PopupDataConfig* EndlessChallengeDataManager::Row() {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(RowName);
    return row && row->TakesPart() ? row : nullptr;
}
bool EndlessChallengeDataManager::IsActAvailable() const { return Row() && Row()->IsAvailable(); }

void EndlessChallengeDataManager::Wipe(PopupDataConfig& row) {
    const bool used = m_Run.wins.IsSet() || m_Run.today.IsSet() || m_Run.introduced.IsSet();
    if (!used && !row.IsActivityFinished() && !row.GetCountDownStartTime()) return;
    AllOrNothing::Write([&] {
        row.ResetActivityFinishStatus();
        row.ClearCountDownStartTime();
        m_Run.Reset();
        Ym_FightManager_EndlessChallenge::Instance().ChangeRandomKitchen();
    });
}

bool EndlessChallengeDataManager::OwesFinishedPopup() const { return Row() && !m_Run.endShown && Row()->IsActivityFinished(); }
void EndlessChallengeDataManager::MarkEnded() {
    AllOrNothing::Write([this] {
        if (Row()) Row()->SetActivityFinished();
        m_Run.endShown = true;
    });
}

void EndlessChallengeDataManager::IncreaseCurrentPassLevelCount(int lvCount) {
    m_Run.wins += lvCount;
    m_Run.winsToday += lvCount;
    if (m_Run.wins % SegmentLevels == 0) m_Run.newSegment = true;
}

// ---------------------------------------------------------------- today

std::vector<EndlessChallengeRewardData> EndlessChallengeDataManager::GetRewardDatas() {
    return {{10, {.diamonds = 2}}, {20, {.diamonds = 3}}, {30, {.diamonds = 5}}};
}
std::int64_t EndlessChallengeDataManager::GetDailyLeftCountDownTime() { return Row() ? Row()->GetLeftCountDownTime() : 0; }
void EndlessChallengeDataManager::BeginDay() {
    AllOrNothing::Write([this] {
        m_Run.today = YmTimeSystem::GetCurrentDayStartDateTimeSince1970().Text("yyyyMMdd");
        m_Run.winsToday.Reset();
        m_Run.opened.Reset();
    });
}
