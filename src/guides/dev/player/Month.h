#pragma once
#include "engine/files/Files.h"
#include "guides/dev/player/Books.h"
#include "guides/dev/player/Diary.h"
#include "guides/dev/player/Ear.h"
#include "guides/dev/player/Eye.h"

#include <deque>

// A player's days, on the save in the data folder: each morning they start the game, each evening they come back to it.
//     Month month({.seed = 7});
//     for (int i = 0; i < 30; ++i) fmt::print("{}\n", month.PlayDay().Line());
class Month {
public:
    struct Plan {
        PlayerBot::Manner manner;
        int seed = 1;
        std::optional<DateTime> firstDay; // none: a Monday, or the day after the last that was played on this save
        bool restarts = true;             // each morning; else the game is only left, and never closed
    };

    std::function<void()> m_AfterFrame; // for whoever wants to disturb

    explicit Month(Plan plan);
    ~Month();
    const Diary::Day& PlayDay(); // throws at a dead end, an error in the log, or books that don't balance

    // Nothing counts from here on, in the middle of a frame too. After that frame `putBack` undoes what it still wrote,
    // and the player starts the game again and goes on.
    void Kill(std::function<void()> putBack = {});
    bool CanBeKilled() const { return m_Sits; }

    static DateTime NextDay(const Files::Path& dataFolder); // on which the player of that save comes back

    const Books& GetBooks() const { return m_Books; }
    const Diary& GetDiary() const { return m_Diary; }

private:
    Plan m_Plan;
    const bool m_LessonsBefore; // the process may run other games afterwards
    DateTime m_Today;
    Books m_Books;
    Diary m_Diary;
    Ear m_Ear;
    Eye m_Eye;
    std::set<std::string> m_Bought; // for the player's manner
    bool m_Sits = false, m_BeginsAnew = false;
    std::function<void()> m_PutBack;
    int m_Listener, m_Wins = 0;
    std::deque<std::string> m_LastLines; // of the log
    std::string m_Error;

    void StartGame();
    void StartAfterKill();
    void Boot();
    static void AwaitTitle();
    void ComeBack(int hour);
    void Sit();
    bool SitUntilKilled(PlayerBot::Manner& left);
    DateTime At(int hour) const;
};
