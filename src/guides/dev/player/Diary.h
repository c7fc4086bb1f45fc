#pragma once
#include "engine/frame/DateTime.h"
#include "guides/dev/player/PlayerBot.h"

#include <map>

struct BotHabit;
struct Receipt;

// What happened to a player, day by day, and what of it the economy didn't promise.
class Diary {
public:
    struct Day {
        DateTime date;
        std::string level; // reached
        int kitchens = 0;  // left behind or begun, in the morning
        int levels = 0, wins = 0, shortOfCoins = 0;
        bool outOfLives = false, passRuns = false;
        int diamondsGained = 0, passPoints = 0, diamonds = 0, coins = 0;
        std::set<std::string> joined, finished;
        std::vector<std::string> popups; // that opened by themselves

        std::string Line() const;
    };
    struct Round { // of an event or offer
        int gifts = 0, rank = 0;
        bool finished = false;
        std::set<std::string> reasons;
    };
    struct Kitchen {
        int paid = 0, upgrades = 0; // coins
    };

    std::vector<Day> m_Days;
    std::map<std::string, std::map<std::int64_t, Round>> m_Rounds; // by row and start
    std::map<std::pair<int, int>, Kitchen> m_Kitchens;
    int m_LongestQueue = 0;

    void BeginDay();
    void Watch(PlayerBot& player); // for one sitting
    void EndSitting(const PlayerBot& player);

    bool Finished(const std::string& row) const;     // in any round
    std::vector<std::string> BrokenPromises() const; // to the average player who never pays, over a month

private:
    std::vector<Subscription> m_Listening;
    std::map<std::string, int> m_LastSeen; // rows, by the count of looks at them
    int m_Sightings = 0;
    bool m_Queued = false;
    std::string m_Twice;

    Round& RoundOf(PopupDataConfig& row);
    void See(PopupDataConfig& row);
    void WatchQueue();
    void Enter(const Receipt& receipt);
    void EnterGift(const BotHabit& habit, const std::string& reason);
};
