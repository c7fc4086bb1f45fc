#pragma once
#include "engine/scene/Fields.h"

#include <stdexcept>

struct YmLocRankException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Rivals who are meant for the places RStart to REnd end with SStart to SEnd points.
struct CDRankScore {
    int RStart = 0, REnd = 0, SStart = 0, SEnd = 0;
};

// A board: who takes part, for how long, and where its rivals end.
struct CDRank {
    int id = 0;
    int c = 0, p1 = 0;          // participants; 1: the player is one of them
    int h = 0;                  // hours, unless the event says otherwise
    int t = 0, ta = 0;          // the score with which the player ends it, and a rival; 0: none
    int p2 = 0, p4 = 0, p5 = 0; // what rivals start with; with p4 1 it is p5
    int p3 = 0;                 // 1: they set out when the player does, and not when the event began
    int s1 = 0;                 // their smallest step
    std::string t1;             // their bands: "1-1-900-1100,2-3-700-900"
    int ct = 0;                 // their curve

    void Describe(Fields& f);
    int Rivals() const { return p1 == 1 ? c - 1 : c; }
    int StartScore() const { return p4 == 1 && p5 >= 1 ? p5 : p2; }
    const CDRankScore* GetTargetScore(int rk) const; // a faulty band throws, the first time

private:
    mutable std::optional<std::vector<CDRankScore>> list;
};

// A point of a curve: after `pt` per cent of the time a rival has `pv` per cent of its final score.
struct CDRankC {
    int id = 0;
    float pt = 0;
    int pv = 0;

    void Describe(Fields& f) { f("id", &id), f("pt", &pt), f("pv", &pv); }
};
