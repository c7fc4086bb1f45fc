#pragma once
#include "economy/booking/Reward.h"
#include "engine/frame/Task.h"

#include <optional>
#include <string>

// What the Season asks of its ranking, which registers itself as Service<SeasonRanking>.
// Without one the scene has no button for it, coins go nowhere, and a season that is over is reset at once.
class SeasonRanking {
public:
    virtual ~SeasonRanking() = default;

    virtual std::string GetOpenedRankingName() const = 0; // the theme whose ranking runs, or waits to be settled; empty: none
    virtual void Start(const std::string& season) = 0;    // at the first arrival in its scene; the name is that of its popup row
    virtual void IncreaseUserCoins(int coinCount) = 0;    // saved as one with the level's result
    virtual int GetUserCoin() const = 0;                  // also after its end; 0 without records
    virtual int GetCurrentUserRanking() const = 0;

    virtual bool NeedShowGRankingPopup() const = 0; // the scene opens the page by itself, once a season
    virtual void SetShowRankingPopup(bool needShow) = 0;
    // Ends when the player is through, or at once if the theme has no page. After the season's end it pays the place.
    virtual Task<> ShowPage(std::string season) = 0;
    virtual std::optional<Receipt> PayPlace() = 0; // without the page, when the next season can't wait for it

    virtual void ResetData() = 0; // with the season's own, as one step
};
