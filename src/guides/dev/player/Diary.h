#pragma once
#include "engine/frame/DateTime.h"
#include "guides/dev/player/PlayerBot.h"

#include <map>

struct BotHabit;
struct Receipt;

// What happened to a player, day by day and event by event.
class Diary {
public:
    struct Day {
        DateTime date;
        int kitchen = 0;   // in the morning, counted through all worlds
        std::string level; // reached
        int levels = 0, wins = 0, nearly = 0, shortOfCoins = 0;
        float seconds = 0, idle = 0; // in levels, and of them with nothing to tap
        bool outOfLives = false, allKeys = false;
        int diamondsGained = 0, diamonds = 0, coins = 0;
        std::set<std::string> joined, finished;
        std::map<std::string, int> points; // gained, by row
        std::map<std::string, int> popups; // that opened by themselves

        std::string Line() const;
    };
    struct Round {              // of an event or offer
        std::int64_t start = 0; // 0: it had none when it was seen
        int gifts = 0, points = 0;
        bool finished = false, prize = false;
        std::set<std::string> reasons;
    };
    struct Event {
        std::vector<Round> rounds;
        int firstDay = 0;
        double seenAt = 0;

        int Count(bool Round::* what) const;
        int Gifts() const;
    };
    struct Kitchen {
        int earned = 0, upgrades = 0; // coins: by the wins for its keys, and for the advised ones
    };

    std::vector<Day> m_Days;
    std::map<std::string, Event, std::less<>> m_Events; // by row
    std::map<std::pair<int, int>, Kitchen> m_Kitchens;  // by world and number
    std::set<std::string> m_Products;                   // that were bought
    int m_LongestQueue = 0;

    void BeginDay();
    void Watch(PlayerBot& player);            // for one sitting
    void Close() { m_Listening.clear(); }     // the game is killed
    void EndSitting(const PlayerBot& player); // throws when an event has paid twice

private:
    std::vector<Subscription> m_Listening;
    bool m_LevelForKeys = false;
    std::string m_PaidTwice;

    Round& RoundOf(PopupDataConfig& row);
    void See(PopupDataConfig& row);
    void Enter(const std::vector<PopupDataConfig*>& queue);
    void CountPoints(const BotHabit& habit);
    void Enter(const Receipt& receipt, const PlayerBot& player);
    void EnterGift(const BotHabit& habit, const Receipt& receipt);
};
