#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"

// A race of one hour, from the moment that the player joins. A level brings the more lightning the fewer tries it took.
class LightningSprintManager final : public CompetitionManager, public YmSingleton<LightningSprintManager> {
public:
    static constexpr int Minutes = 60;

    LightningSprintManager();

    std::optional<Receipt> Join(); // starts the hour, with unlimited lives for it; none when it can't be joined

    int GetUserFailedCount() const { return m_Failed; } // since the last lightning
    void IncreaseUserFailedCount();
    int GetCurrentLevelLightningCount() const;
    bool IncreaseUserLightning(int lightning);

private:
    Saved<int> m_Failed{&m_Record, Key("FAILED_COUNT")};

    void OnSettled() override;
};
