/*
 * Keeps a streak and a score in the player's save and derives from them how a level is eased or
 * hardened. Init loads them for the latest place on the map and must run before GetDDDData, which
 * compares the score with the thresholds in the level's row and returns a record. The level's
 * result hands that record to AddWinCount or AddLoseCount, which move the score and save. An empty
 * record changes nothing.
 */
#include "level/control/Ym_DynamicDifficulty.h"

#include "config/levels/CF0_8.h"
#include "config/levels/CF0_9.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/CloudSave.h"

namespace {
// Whole minutes, the unit of the saved time and of the thresholds in UpdateTime: three days are 3
// * 24 * 60 = 4320.
std::int64_t Minute() { return YmTimeSystem::GetCurrentDateTime().ticks / (60 * TimeSpan::TicksASecond); }
const CF0_8* RowOf(int world, int kitchen, int level) { return CF0_8::Helper::DataInstance().Get(world, kitchen, level); }
const UploadStamp stamp(Ym_DynamicDifficulty::SaveTime); // a restored save knows when it was last played
} // namespace

void Ym_DynamicDifficulty::Init() {
    auto place = MapPlace::Latest();
    if (!place) return;
    YmKVDataBase& db = *GUserData::Instance().GetDataBase();
    _WinCount = db.ReadInt("FDD_WinCount");
    _Score = db.ReadInt("FDD_Score");
    _DDFlag = db.ReadInt("FDD_Flag");
    _WorldId = place->world;
    _KitchenId = place->kitchen;
    _Level = place->level;
    if (db.ReadInt("FDD_World") != _WorldId ||
        db.ReadInt("FDD_Kitchen") != _KitchenId) { // what was won in another kitchen doesn't count here
        // Reset saves the streak, score and flag but not the place, which is written next so that
        // the following Init finds a match.
        Reset();
        db.WriteInt("FDD_World", _WorldId);
        db.WriteInt("FDD_Kitchen", _KitchenId);
    }
    UpdateTime(db);
}

void Ym_DynamicDifficulty::UpdateTime(YmKVDataBase& db) {
    // Until the clock is settled an absence can't be measured, and stamping a wrong time would
    // spoil the next measurement.
    if (!YmTimeSystem::IsSettled()) return;
    std::int64_t last = db.ReadLong("FDD_ActTime"), now = Minute(), away = now - last;
    constexpr std::int64_t threeDays = 4320, sixDays = 8640;
    const CF0_8* row = RowOf(_WorldId, _KitchenId, _Level);
    if (last > 0 && row && away >= threeDays) {
        // Up to six days only a score above 0 is forgotten. After that a score above b3 is pulled
        // down to it: with b3 at -20, a 15 becomes -20, while -50 stays and keeps its streak.
        if (away <= sixDays) {
            if (_Score >= 1) Forget();
        } else if (_Score > row->b3) {
            Forget();
            _Score = row->b3;
        }
    }
    if (now == last) return;
    SaveTime(db);
    Save();
}

Ym_DynamicDifficulty::Record Ym_DynamicDifficulty::GetDDDData(int world, int kitchen, int level, int star) {
    auto place = MapPlace::Latest();
    if (!Enable || (place && (place->world != world || place->kitchen != kitchen))) return std::nullopt;
    Ym_DynamicDifficultyData data;
    data.WinCount = _WinCount;
    data.Score = _Score;
    const CF0_8* row = RowOf(world, kitchen, level);
    if (!row) return data;

    auto ease = [&](int grade, int restore, int patience, int cookTime, int patienceAdd, int modeTime, int comboTime, int coinAdd) {
        data.DiffType = grade;
        data.ScoreRestore = restore;
        data.Patience = patience;
        data.CookTime = cookTime;
        data.PatienceAdd = patienceAdd;
        data.ModeTime = modeTime;
        data.ComboTime = comboTime;
        data.CoinAdd = coinAdd;
        data.Flag = _DDFlag;
    };
    // The second grade is tested first, as its scores may also satisfy the first. With b3 at -20
    // and b4 at -50, a score of -60 gives grade 2 and -30 gives grade 1. A threshold of 0 or more
    // switches its grade off.
    if (row->b4 < 0 && _Score <= row->b4) {
        ease(2, row->b7, row->s1, row->s2, row->s3, row->s4, row->s5, row->s6);
    } else if (row->b3 < 0 && _Score <= row->b3) {
        ease(1, row->b6, row->p1, row->p2, row->p3, row->p4, row->p5, row->p6);
    } else {
        // Out of the eased range, so each grade may restore the score once more.
        _DDFlag = 0;
        if (row->b5 >= 1 && _Score >= row->b5) {
            data.DiffType = 3;
            data.Patience = std::max(0, row->x1);
            data.CookTime = std::max(0, row->x2);
        }
    }
    // Looked up only when the difficulty changes. Grade 3 can get a target too, but AddWinCount
    // ignores it there.
    const CF0_9* target = data.DiffType ? CF0_9::Helper::DataInstance().Get(world, kitchen, level, star) : nullptr;
    if (target) {
        data.ScoreRestoreTargetFlag = true;
        data.ScoreRestoreTarget = target->p5;
    }
    data.PatienceLimit = row->d1;
    data.CookTimeLimit = row->d2;
    return data;
}

void Ym_DynamicDifficulty::Step(bool won) {
    // A change of fortune starts at 1 or -1 rather than counting back: after three wins a loss
    // gives -1, the next one -2.
    if (won) _WinCount = _WinCount < 0 ? 1 : _WinCount + 1;
    else _WinCount = _WinCount > 0 ? -1 : _WinCount - 1;
}

void Ym_DynamicDifficulty::AddScore(int delta) {
    int score = _Score + delta;
    if (const CF0_8* row = RowOf(_WorldId, _KitchenId, _Level)) {
        // Kept between b2 and b1; without a row the score has no bounds.
        score = std::max(std::min(score, row->b1), row->b2);
        if (score > row->b3) _DDFlag = 0;
    }
    _Score = score;
}

// A win with the score below 0 gives back a part of it: to the level's own target, or once at each grade.
void Ym_DynamicDifficulty::AddWinCount(const Record& record) {
    if (!record) return;
    bool eased = record->DiffType == 1 || record->DiffType == 2;
    bool restored = eased && _Score < 0 && record->ScoreRestoreTargetFlag;
    // The level's own target comes first and ignores the flag, so it can apply repeatedly.
    if (restored) {
        _Score = record->ScoreRestoreTarget;
    } else if (eased && _Score < 0 && record->ScoreRestore && (record->Flag == 0 || (record->DiffType == 2 && record->Flag == 11))) {
        restored = true;
        _Score += record->ScoreRestore;
        _DDFlag = record->DiffType == 1 ? 11 : 21;
    }
    Step(true);
    // The streak sets the step, so a third win in a row adds 30. After a restore 0 is added, which
    // still applies the bounds and may clear the flag.
    AddScore(restored ? 0 : 10 * _WinCount);
    Save();
}

void Ym_DynamicDifficulty::AddLoseCount(const Record& record) {
    if (record) Count(false);
}

void Ym_DynamicDifficulty::Count(bool won) {
    Step(won);
    AddScore(10 * _WinCount);
    Save();
}

void Ym_DynamicDifficulty::Reset() {
    Forget();
    Save();
}

void Ym_DynamicDifficulty::Save() {
    YmKVDataBase& db = *GUserData::Instance().GetDataBase();
    db.WriteInt("FDD_WinCount", _WinCount);
    db.WriteInt("FDD_Score", _Score);
    db.WriteInt("FDD_Flag", _DDFlag);
}

void Ym_DynamicDifficulty::SaveTime(YmKVDataBase& db) { db.WriteLong("FDD_ActTime", Minute()); }
