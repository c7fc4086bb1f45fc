#include "engine/dev/Play.h"
#include "platform/store/LocalStore.h"
#include "userdata/analytics/StatisticsManager.h"

static const PlayCommand purchases("expect purchases", "DELIVERED OPEN", "so many are counted, so many orders are open",
                                   [](Play&, const PlayWords& words) {
                                       int delivered = StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数);
                                       auto open = std::ranges::count(LocalStore::Instance().Orders(), true, &LocalStore::Order::open);
                                       if (std::to_string(delivered) != words[0] || std::to_string(open) != words[1])
                                           Play::Fail(fmt::format("{} are counted, {} open", delivered, open));
                                   });
