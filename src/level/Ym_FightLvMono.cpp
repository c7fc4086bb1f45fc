#include "level/Ym_FightLvMono.h"

#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/Node.h"

void Ym_FightLvMono::Describe(Fields& f) { f("WorldId", &WorldId), f("KitchenId", &KitchenId); }
void Ym_FightLvMono::Init(Ym_FightDataManager& level) { m_Level = &level; }

Node* Ym_FightLvMono::Look(std::string_view list, std::string_view name) const {
    Node* looks = GetNode()->Find(list);
    return looks ? looks->Find(name) : nullptr;
}

Node* Ym_FightLvMono::GetDeviceByIdLv(int id, int lv) const {
    for (int level = lv; level > 0; --level)
        if (Node* look = Look("ListDevice", fmt::format("{}_{}", id, level))) return look;
    Log::Error("[{}-{}]设备ID:{} 等级:{} 未找到对应的预制体", WorldId, KitchenId, id, lv);
    return nullptr;
}

Node* Ym_FightLvMono::GetDeviceUnlock(int id) const {
    Node* look = Look("ListDevice", fmt::format("{}_0", id));
    if (!look) Log::Error("[{}-{}]设备ID:{} 未找到未解锁对应的预制体", WorldId, KitchenId, id);
    return look;
}
