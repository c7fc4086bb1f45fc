#pragma once
#include "engine/core/Service.h"
#include "engine/frame/Time.h"
#include "platform/phone/YmBaseSDKManager.h"

// Both clocks at this moment, in seconds since 1970, UTC. Either may be wrong, so that each is only compared with itself.
struct Clocks {
    static constexpr std::int64_t Tolerance = 60; // clocks are put right by seconds all the time

    std::int64_t phone = 0, server = 0; // 0: the server's time isn't known

    static Clocks Now() {
        auto* sdk = Service<YmBaseSDKManager>::Get();
        auto server = sdk ? sdk->ServerTimeUtc() : std::nullopt;
        return {std::int64_t(Time::ClockUtc().ToUnix()), server ? std::int64_t(server->ToUnix()) : 0};
    }
};
