#pragma once
#include "foundation/core/YmSingleton.h"

#include <map>
#include <string>

// Levels played, won and lost in this run of the game, since each `availableLevel` of the popup table was reached.
class UserGameCountManager : public YmSingleton<UserGameCountManager> {
public:
    void UpdateUserEnterFightCount() { Count(m_Entered); }
    void UpdateUserFightSucceedCount() { Count(m_Won); }
    void UpdateUserFightFailedCount() { Count(m_Lost); }

    int GetUserEnterFightCount(const std::string& levelString) const { return Of(m_Entered, levelString); }
    int GetUserFightSucceedCount(const std::string& levelString) const { return Of(m_Won, levelString); }
    int GetUserFightFailedCount(const std::string& levelString) const { return Of(m_Lost, levelString); }

private:
    using Counts = std::map<std::string, int>;
    Counts m_Entered, m_Won, m_Lost;

    static void Count(Counts& counts);
    static int Of(const Counts& counts, const std::string& level) { return counts.contains(level) ? counts.at(level) : 0; }
};
