#pragma once
#include "engine/core/Subscription.h"

#include <map>
#include <string>
#include <vector>

struct Receipt;

// Every change of diamonds, coins, lives, items and time, added up by its reason, through any number of starts of the game.
class Books {
public:
    using Amounts = std::map<std::string, int>; // "diamonds", "coins 1", "lives", "109101"; timed items in seconds
    struct Account {
        int bookings = 0;
        Amounts in, out;
    };

    void Open();   // from what the save holds now
    void Listen(); // at each start of the game,
    void Close();  // until it is killed
    void Check();  // throws when the save holds other than the sums

    const std::map<std::string, Account>& Accounts() const { return m_Accounts; }
    int Bookings(const std::string& reason) const;
    std::string Text() const; // a line for each reason

private:
    std::map<std::string, Account> m_Accounts;
    Amounts m_Expected;
    std::vector<Subscription> m_Listening;
    std::map<int, int> m_Taken; // items that left the stock in a level, and that no receipt has named
    int m_Staked = 0;           // lives that a win or unlimited lives would give back
    bool m_LevelStarts = false; // and may stake one more
    int m_MostLives = 0;
    std::int64_t m_Clock = 0; // until when running time is entered

    void Enter(const Receipt& receipt);
    void EnterLives(Account& account, const Receipt& receipt);
    void EnterStake();
    void EnterWhatRanOut();
    void Add(Account& account, const std::string& thing, int change);
    static Amounts Saved();
};
