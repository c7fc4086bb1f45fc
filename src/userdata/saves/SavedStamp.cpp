#include "userdata/saves/SavedStamp.h"

#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/Clocks.h"

std::string SavedStamp::Stored() const {
    if (m_Pattern) return MainSave().ReadString(m_Key);
    const std::int64_t seconds = MainSave().ReadLong(m_Key);
    return seconds ? std::to_string(seconds) : "";
}

std::int64_t SavedStamp::SignedAge() const {
    const std::string stored = Stored(), companion = MainSave().ReadString(Companion());
    if (stored.empty()) return 0;

    const Clocks now = Clocks::Now();
    if (long long phone, server;
        companion.starts_with(stored + " ") && std::sscanf(companion.c_str() + stored.size(), "%lld %lld", &phone, &server) == 2) {
        if (now.server && server) return now.server - server;
        const std::int64_t age = now.phone - phone, byServer = now.server - phone;
        return now.server && byServer >= 0 ? std::min(age, byServer) : age; // no time is made by a phone that was turned ahead meanwhile
    }

    const auto local = m_Pattern ? DateTime::Parse(stored, m_Pattern, DateTime::Zone::Local)
                                 : DateTime(DateTime::FromUnix(double(std::stoll(stored))).ticks, DateTime::Zone::Local);
    return local ? (now.server ? now.server : now.phone) - std::int64_t(local->ToUnix()) : 0;
}

std::int64_t SavedStamp::Age() const { return std::max<std::int64_t>(0, SignedAge()); }
bool SavedStamp::IsWithin(std::int64_t seconds) const {
    const std::int64_t age = SignedAge();
    return IsSet() && -Clocks::Tolerance <= age && age <= seconds;
}
DateTime SavedStamp::Local() const { return YmTimeSystem::GetCurrentUtc().AddSeconds(-double(SignedAge())).ToLocal(); }

void SavedStamp::Set(std::int64_t age) const {
    const DateTime local = YmTimeSystem::GetCurrentUtc().AddSeconds(-double(age)).ToLocal();
    if (m_Pattern) MainSave().WriteString(m_Key, local.Text(m_Pattern));
    else MainSave().WriteLong(m_Key, YmTimeSystem::TimeSince1970(local).ticks / TimeSpan::TicksASecond);
    const Clocks now = Clocks::Now();
    MainSave().WriteString(Companion(), fmt::format("{} {} {}", Stored(), now.phone - age, now.server ? now.server - age : 0));
}

void SavedStamp::Clear() const {
    MainSave().Delete(m_Key);
    MainSave().Delete(Companion());
}

bool SavedStamp::Mend() const {
    const bool ahead = SignedAge() < -Clocks::Tolerance && YmTimeSystem::IsNetworkTimeValid(); // without it, the phone may be slow
    if (ahead) Set();
    return ahead;
}
