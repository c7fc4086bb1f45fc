#include "economy/booking/Booking.h"
#include "economy/lives/Lives.h"
#include "foundation/core/YmEventDispatcher.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// Rooms below the economy change a balance by raising its event with the signed change. Each becomes a booking.
class CurrencyEvents final : public Object {
public:
    using Event = Enum_CD0_GConfig_event;

    CurrencyEvents() {
        for (Event event : {Event::添加金币, Event::添加钻石, Event::添加体力, Event::添加钞票, Event::增加无限体力时间})
            YmEventDispatcher::Instance().AddEventAction(int(event), this, &CurrencyEvents::OnCurrencyStatusChanged, true);
    }

private:
    void OnCurrencyStatusChanged(int event, int change) {
        auto& save = GUserData::Instance();
        std::string reason = fmt::format("event {}", event);
        Balances has = Balances::Now(); // an event can't be refused: it takes what there is
        switch (Event(event)) {
        case Event::添加金币: Booking::Buy(reason, {.coins = std::min(-change, has.coins)}, {.coins = change}); break;
        case Event::添加钻石: Booking::Buy(reason, {.diamonds = std::min(-change, has.diamonds)}, {.diamonds = change}); break;
        case Event::添加体力: Booking::Give(reason, {}, [&] { Lives::Change(change); }); break;
        case Event::添加钞票: Booking::Give(reason, {}, [&] { save.AddConfigValueIntP1(GUserData::Key::S_钞票, change); }); break;
        default: Booking::Give(reason, {}, [&] { save.AddIthewTime(change, false); });
        }
    }
};

const AtGameStart start([] { Instances::Of<CurrencyEvents>(); });

} // namespace
