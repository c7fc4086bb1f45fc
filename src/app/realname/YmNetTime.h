#pragma once
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"

// A clock that the player can't set: asked for once, and from then on it runs by itself.
class YmNetTime {
public:
    bool NeedSynNetTime() const { return !m_NetTime_GameStart; }
    DateTime NowNetTime() const; // the year 1 until it is known
    Task<bool> SyncNetTime();    // who asks while a request is under way gets its answer too

private:
    std::optional<DateTime> m_NetTime_GameStart;
    double m_SyncSeconds = 0;
    std::optional<Completion<bool>> syncing;
};
