#pragma once
#include "engine/core/Subscription.h"

#include <map>
#include <string>

struct Receipt;

// Every change of diamonds, coins and items, added up by its reason, through any number of starts of the game.
class Books {
public:
    using Amounts = std::map<std::string, int>; // "diamonds", "coins 1", "109101"
    struct Account {
        int bookings = 0;
        Amounts in, out;
    };

    void Listen(); // at each start of the game
    void Open();   // from what the save holds now
    void Check();  // throws when the save holds other than the sums

    const std::map<std::string, Account>& Accounts() const { return m_Accounts; }
    int Bookings(const std::string& reason) const;
    std::string Text() const; // a line for each reason

private:
    std::map<std::string, Account> m_Accounts;
    Amounts m_Expected;
    Subscription m_Booked, m_Changed;
    std::map<int, int> m_Taken; // items that left the stock in a level, and that no receipt has named

    void Enter(const Receipt& receipt);
    void Add(Account& account, const std::string& thing, int change);
    static Amounts Saved();
};
