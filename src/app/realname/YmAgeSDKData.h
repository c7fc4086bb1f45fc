#pragma once
#include "engine/frame/DateTime.h"

class Fields;

// Who was verified on this phone, and what they have paid this month. Its file lies beside the save, so it never travels,
// and only its owner can read it. Name and number go into no log.
struct YmAgeSDKData {
    static constexpr int Pending = 1, Verified = 3; // as the service says

    std::string username, userid;
    int state = 0;
    std::int64_t paydateLong = 0; // local seconds since 1970: a moment of the month that payamount is of
    int payamount = 0;
    void Describe(Fields& f);

    static YmAgeSDKData Load(); // an empty one when there is none, or it is damaged
    void Save() const;

    int PaidIn(DateTime month) const;
    void AddPayment(int amount, DateTime now);
};
