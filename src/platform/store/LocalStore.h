#pragma once
#include "engine/frame/Task.h"
#include "platform/phone/LocalPhone.h"

#include <set>

// What a real store would have been told about each product. The shop registers it as Service<StoreListings>.
class StoreListings {
public:
    struct Listing {
        int name = 0; // a text
        float dollars = 0, yuan = 0;
    };
    virtual ~StoreListings() = default;
    virtual std::optional<Listing> Find(const std::string& sku) = 0;
};

// Stands in for the phone's store; no money is paid. An order lies in the server's folder before it is answered, and stays
// open until the game finishes it. Left alone it shows its sheet; a play can answer instead:
//     phone purchase cancel       also: ok, fail, never, twice, "ok after 40", another product's id
//     phone restore never         phone prices JPY
class LocalStore {
public:
    static constexpr const char* Class = "com.kestrum.libmediation.InAppBillingManager";
    struct Order {
        std::string id, sku;
        bool open = true, consumable = true; // a finished one that isn't consumable is owned
        void Describe(Fields& f);
    };

    static LocalStore& Instance();
    LocalStore();
    std::vector<Order> Orders() const { return Read().orders; } // open and owned

private:
    struct Ledger {
        int placed = 0;
        std::vector<Order> orders;
        void Describe(Fields& f);
    };
    std::vector<std::pair<std::string, bool>> m_Products; // as the game announced them: sku, consumable
    std::set<std::string> m_HandedOut;                    // by the latest answer; only these orders can be finished
    bool m_Answering = false;                             // the game has yet to hear it

    static Ledger Read();
    static bool Write(const Ledger& ledger);
    static std::optional<std::pair<double, std::string>> PriceOf(const std::string& sku); // with its currency

    void SetUp(const std::string& products);
    void AnswerPrices();
    Task<> Sell(std::string sku);
    std::optional<Order> Place(const std::string& sku);
    Task<> Restore();
    Task<> HandOut(std::vector<Order> orders, bool restore, std::string script);
    void Finish(const std::string& skus); // empty: all that were handed out
};
