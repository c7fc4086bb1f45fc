#pragma once
#include "economy/booking/Reward.h"
#include "engine/core/Subscription.h"

#include <optional>

// Every reward and every price of the game goes through here before anything is shown. No call waits.
//
//     auto receipt = Booking::Give("stage box", {.diamonds = 5, .coins = 500}, [&] { map.SetBoxClaimed(stage); });
//     if (!Booking::Buy("booster", {.diamonds = 12}, {.items = {{item, 1}}})) Store::OfferDiamonds();
//
// `marks` are the caller's own writes, to any save file, further bookings among them. They are saved with reward and price,
// all or nothing. No receipt means that nothing was written: the player has too little, or the disk refused.
class Booking {
public:
    using Marks = std::function<void()>;

    static std::optional<Receipt> Give(std::string reason, const Reward& reward, const Marks& marks = {});
    static std::optional<Receipt> Pay(std::string reason, const Price& price, const Marks& marks = {});
    static std::optional<Receipt> Buy(std::string reason, const Price& price, const Reward& reward, const Marks& marks = {});
    static bool CanPay(const Price& price);

    static Listeners<const Receipt&>& OnBooked(); // once it is saved
};
