#pragma once
#include "activities/leaderboard/board/CDRank.h"
#include "activities/leaderboard/board/YmLocRankData.h"
#include "economy/icons/Competition.h"
#include "engine/core/Log.h"
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

#include <map>

// The boards of all competitions, "YmLocRank.ndb". Rivals are drawn at the start and advance with the clock; no server is asked.
// A `duration` is in hours, and 0 stands for those of the board's row.
class YmLocRank final : public SaveStore, public YmSingleton<YmLocRank> {
public:
    using Snapshot = std::shared_ptr<YmLocRankData>; // the same for all callers, and later queries change it
    struct Looks {                                   // what rivals are drawn from
        std::vector<std::string> ainames;
        std::vector<int> aiicons, aivipicons, iconbs; // avatars, those of the first few, frames
        std::string username;                         // the player's: no rival is called like that
    };
    static inline bool DebugMode = false;

    YmLocRank() : SaveStore("YmLocRank.ndb") {}
    void Init(std::vector<CDRank> rankList, std::vector<CDRankC> rankcList); // without it, the game's own tables
    const CDRank* Config(int id);

    // In place of any earlier one. With `start` its time runs from now, else from `starttime`.
    void StartRank(int id, const Looks& looks, bool start, DateTime nettime, DateTime starttime);
    // None without a board. Rivals advance every half minute and after each score, and not any more once it has ended.
    Snapshot GetRank(int id, DateTime nettime, YmLocRankSort sortType = {}, int duration = 0);
    YmLocRankState State(int id, DateTime nettime, int duration = 0);
    // The same for who only looks: nothing moves by these.
    Snapshot LastRank(int id, YmLocRankSort sortType);
    YmLocRankState LastState(int id, DateTime nettime, int duration);
    void AddScore(int id, int score); // while it runs; ask State first, which sees whether its time is up
    void CloseRank(int id);

    static bool WriteFileFromMemory(std::string_view image) { return Instance().ReplaceFile(image); }

private:
    class Board;

    bool m_HasTables = false;
    std::vector<CDRank> m_RankList;
    std::vector<CDRankC> m_RankCList; // by `pt`
    std::map<int, Snapshot> m_CachedRankData;
    std::map<int, bool> m_RankUp; // the player has scored since the last update

    void Forget() override {
        m_CachedRankData.clear();
        m_RankUp.clear();
    }
    std::optional<Board> Open(int id, int duration, Log::Level ifMissing);
};
