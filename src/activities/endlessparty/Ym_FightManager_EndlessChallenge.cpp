#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"

#include "activities/endlessparty/EndlessChallengeDataManager.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

namespace {

constexpr BorrowedKitchen First{1, 2};

std::vector<BorrowedKitchen> Listed() { return BorrowedKitchen::Listed(CD0_GConfig_Helper::Instance().GetConfigEndlessChallengeList()); }

std::vector<BorrowedKitchen> Choice() {
    auto kitchens = Listed();
    if (kitchens.empty()) Log::Error("星厨秀活动配置，没有配置餐厅，请检查配置表");
    return kitchens;
}

} // namespace

BorrowedKitchen Ym_FightManager_EndlessChallenge::Kitchen() const {
    const BorrowedKitchen stored{m_World, m_Kitchen};
    return std::ranges::count(Listed(), stored) ? stored : First;
}

int Ym_FightManager_EndlessChallenge::GetUserLevel() {
    return std::max(0, EndlessChallenge().GetCurrentPassLevelCount()) % EndlessChallengeDataManager::SegmentLevels + 1;
}

bool Ym_FightManager_EndlessChallenge::StartAct(bool refresh) {
    if (Choice().empty()) return false;
    if (refresh) ChangeRandomKitchen();
    return true;
}

void Ym_FightManager_EndlessChallenge::ChangeRandomKitchen() {
    auto others = Choice();
    std::erase(others, Kitchen());
    if (!others.empty()) Keep(others[Random::Shared().Range(0, int(others.size()))]);
}

void Ym_FightManager_EndlessChallenge::ChangeNextKitchen() {
    const auto kitchens = Choice();
    if (!kitchens.empty()) Keep(kitchens[(std::ranges::find(kitchens, Kitchen()) - kitchens.begin() + 1) % kitchens.size()]);
}

bool Ym_FightManager_EndlessChallenge::ChangeKitchen(int worldId, int kitchenId) {
    const auto kitchens = Choice();
    const bool listed = std::ranges::count(kitchens, BorrowedKitchen{worldId, kitchenId});
    if (listed) Keep({worldId, kitchenId});
    else if (!kitchens.empty()) Log::Error("星厨秀活动配置，没有找到对应的餐厅配置，worldId: {}, kitchenId: {}", worldId, kitchenId);
    return listed;
}

void Ym_FightManager_EndlessChallenge::Keep(BorrowedKitchen kitchen) {
    AllOrNothing::Write([&] {
        m_World = kitchen.world;
        m_Kitchen = kitchen.kitchen;
    });
}
