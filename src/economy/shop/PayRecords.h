#pragma once

// Who chooses offers by what the player has paid. It registers itself as Service<PayRecords>, and may be absent.
class PayRecords {
public:
    virtual ~PayRecords() = default;
    virtual void PaySuccess(int cents, int product) = 0; // US cents; once for each delivered order, whether the time is valid or not
    virtual int PaidInLastWeek() = 0;
};
