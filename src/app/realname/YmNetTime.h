#pragma once
#include "app/realname/RealNameWeb.h"
#include "engine/core/Log.h"
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"
#include "engine/frame/Time.h"

// A clock that the player can't set: asked for once, and from then on it runs by itself.
class YmNetTime {
public:
    bool NeedSynNetTime() const { return !m_NetTime_GameStart; }
    DateTime NowNetTime() const { // the year 1 until it is known
        return m_NetTime_GameStart ? m_NetTime_GameStart->AddSeconds(Time::RealSeconds() - m_SyncSeconds) : DateTime();
    }

    Task<bool> SyncNetTime() { // who asks while a request is under way gets its answer too
        if (m_NetTime_GameStart) co_return true;
        if (syncing) co_return co_await *syncing;
        Completion<bool> answer = syncing.emplace();
        m_NetTime_GameStart = co_await RealNameWeb::AskTime();
        m_SyncSeconds = Time::RealSeconds();
        if (m_NetTime_GameStart) Log::Warning("同步到网络时间：{}", m_NetTime_GameStart->Text());
        syncing.reset();
        answer.Set(!NeedSynNetTime());
        co_return !NeedSynNetTime();
    }

private:
    std::optional<DateTime> m_NetTime_GameStart;
    double m_SyncSeconds = 0;
    std::optional<Completion<bool>> syncing;
};
