#pragma once
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"

// Asks a time server for the date and time, which nobody can set on the phone. The server is the host "time".
class YmNTP {
public:
    static Task<std::optional<DateTime>> GetNetworkTimeAsync(); // UTC; none after 3 s of silence
    static Task<std::optional<DateTime>> GetNetworkTime(int retryCount);
};
