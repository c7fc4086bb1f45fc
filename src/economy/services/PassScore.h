#pragma once
#include "engine/core/Service.h"

#include <string>

// The monthly pass, which registers itself as Service<PassScore>. While none runs, a reward's score is dropped.
class PassScore {
public:
    virtual ~PassScore() = default;
    virtual bool IsActAvailable() = 0;
    virtual void IncreaseScore(int score) = 0; // inside a booking
    virtual bool IsGoldenTicketPackPurchased() = 0;
    virtual void ShowMainPack(const std::string& page) = 0; // sells the golden track

    static bool Runs() {
        auto* pass = Service<PassScore>::Get();
        return pass && pass->IsActAvailable();
    }
};
