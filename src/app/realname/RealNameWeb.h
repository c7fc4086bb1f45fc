#pragma once
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"

// The two services behind the real-name check, at the hosts "realname" and "nettime".
// A play may answer in their place: phone verify 3, phone nettime fail.
class RealNameWeb {
public:
    static constexpr int Unreadable = -1, NoTime = -2, NoStatus = -3, NoNetwork = -4;

    static Task<int> CheckUserValid(std::string appid, std::string uid, std::string uname); // the register's status, or one of those
    static Task<std::optional<DateTime>> AskTime();                                         // local
};
