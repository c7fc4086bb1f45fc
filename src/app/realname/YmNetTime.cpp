/*
 * Fetches the network time once and lets it run on by the seconds that have passed since.
 */
#include "app/realname/YmNetTime.h"

#include "app/realname/RealNameWeb.h"
#include "engine/core/Log.h"
#include "engine/frame/Time.h"

DateTime YmNetTime::NowNetTime() const {
    return m_NetTime_GameStart ? m_NetTime_GameStart->AddSeconds(Time::RealSeconds() - m_SyncSeconds) : DateTime();
}

Task<bool> YmNetTime::SyncNetTime() {
    if (m_NetTime_GameStart) co_return true;
    if (syncing) co_return co_await *syncing;
    Completion<bool> answer = syncing.emplace();
    // A failed request leaves this empty, so the next caller asks anew instead of getting the old
    // failure.
    m_NetTime_GameStart = co_await RealNameWeb::AskTime();
    m_SyncSeconds = Time::RealSeconds();
    if (m_NetTime_GameStart) Log::Warning("同步到网络时间：{}", m_NetTime_GameStart->Text());
    syncing.reset();
    answer.Set(!NeedSynNetTime());
    co_return !NeedSynNetTime();
}
