#pragma once
#include <vector>

// One participant. The player's name, face and frame aren't here: they are the profile's.
struct YmLocRankDataAI {
    int Id = 0;   // from 1; the player has 0
    int Name = 0; // its place in the list of names
    int Icon = 0, IconBorder = 0;
    int Rank = 0, Score = 0;
    bool IsPlayer = false;
    int Sort = 0; // drawn at the start
};

enum class YmLocRankSort {
    按照名次排序,     // by place
    按照ID排序,       // the player, then the rivals as they were made
    乱序,             // at random
    按照初始随机排序, // as drawn at the start
};

// A board as it stood at its last update.
struct YmLocRankData {
    std::vector<YmLocRankDataAI> RankList;
    bool Updated = false;        // by the query that gave it
    bool NeedUpdateSort = false; // a score has changed

    void Sort(YmLocRankSort sortType); // gives each its place, where the player wins a tie, and orders the list
};
