/*
 * Prepares the room of a kitchen and finds the template node that a device, food or order icon
 * should be copied from. The lookups by level build a list of candidate names from the best fit to
 * the plainest, and FirstLook takes the first one that exists. Init stores the level that these
 * lookups read, so it must run before them. Update freezes the animators under "Devices" for the
 * length of a pause and gives them their own speeds back afterwards.
 */
#include "level/kitchen/Ym_FightLvMono.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Words.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "foundation/core/Lists.h"
#include "level/control/Ym_FightManager.h"
#include "level/rules/Ym_FightDataManager.h"

void Ym_FightLvMono::Describe(Fields& f) { f("WorldId", &WorldId), f("KitchenId", &KitchenId); }

Task<> Ym_FightLvMono::Init(Ym_FightDataManager& level) {
    m_Level = &level;
    // Each spot is awaited before the next, and the sprites come after them, so what a decoration
    // has put under "Map" by then gets the same sorting.
    for (auto* spot : GetNode()->FindAllIn<KitchenDecoration>(Search::All)) co_await spot->ShowDecoration();
    Node* room = GetNode()->Find("Map");
    if (!room) co_return;
    for (auto* sprite : room->FindAllIn<SpriteRenderer>(Search::All))
        sprite->m_SortingLayer = SortingLayer::Scene, sprite->m_SortingOrder = 0; // depth alone sorts
}

// In a pause nothing browns, spins or tumbles on; the room keeps its life.
void Ym_FightLvMono::Update() {
    const bool held = Ym_FightManager::Instance().FightState() == Ym_FightState::Pause;
    // Goes on only in the frame where the pause begins or ends. Without this, a second paused
    // frame would restore the speeds and take up the animators anew.
    if (std::exchange(m_Held, held) == held) return;
    // At the start of a pause the list is empty and this does nothing; at the end it restores and
    // clears it in one go.
    for (auto& [animator, speed] : std::exchange(m_HeldMotions, {})) animator->SetSpeed(speed);
    Node* devices = held ? GetNode()->Find("Devices") : nullptr;
    if (!devices) return;
    for (auto* animator : devices->FindAllIn<Animator>()) {
        // The speed must be read before it is zeroed: an animator at 1.5 is kept as 1.5 and
        // returns to it.
        m_HeldMotions.emplace_back(animator, animator->Speed());
        animator->SetSpeed(0);
    }
}

Node* Ym_FightLvMono::Look(std::string_view list, std::string_view name) const {
    Node* looks = GetNode()->Find(list);
    return looks ? looks->Find(name) : nullptr;
}

Node* Ym_FightLvMono::FirstLook(std::string_view list, const Names& names) const {
    // The order of names is the order of preference; a later name counts when the earlier ones
    // have no node.
    for (auto& name : names)
        if (Node* look = Look(list, name)) return look;
    return nullptr;
}

Node* Ym_FightLvMono::GetDeviceByIdLv(int id, int lv) const {
    Names names;
    const auto& scripts = m_Level->Tables().m_VisualConfig;
    // Script rows go in front of the device's own levels. A row counts when food p2 stands exactly
    // at level p3, and it then asks for look p4 of this device.
    if (auto* rows = scripts ? scripts->GetVisualDeviceRednerer(id) : nullptr)
        for (const CF9* row : *rows) // chosen by the level of a food
            if (row->p2 > 0 && m_Level->GetFoodLvById(row->p2) == row->p3) names.push_back(fmt::format("{}_{}", id, row->p4));
    // Device 5 at level 3 tries "5_3", "5_2", "5_1". Level 0 adds nothing here; the locked "5_0"
    // is asked for by GetDeviceUnlock.
    for (int level = lv; level > 0; --level) names.push_back(fmt::format("{}_{}", id, level));
    Node* look = FirstLook("ListDevice", names);
    if (!look) Log::Error("[{}-{}]设备ID:{} 等级:{} 未找到对应的预制体", WorldId, KitchenId, id, lv);
    return look;
}

Node* Ym_FightLvMono::GetDeviceUnlock(int id) const {
    Node* look = Look("ListDevice", fmt::format("{}_0", id));
    if (!look) Log::Error("[{}-{}]设备ID:{} 未找到未解锁对应的预制体", WorldId, KitchenId, id);
    return look;
}

Node* Ym_FightLvMono::GetFoodLook(int id, std::vector<int>& sides) const {
    const auto& scripts = m_Level->Tables().m_VisualConfig;
    const CF9* heir = scripts ? scripts->GetVisualFoodExtends(id) : nullptr;
    // Without a heir row, or with p2 below 1, the food uses its own look and sides stays as the
    // caller passed it.
    if (!heir || heir->p2 < 1) return GetFoodById(id);
    Node* look = GetFoodById(heir->p2);
    // sides is filled only together with the heir's look. If that look is absent, the food's own
    // is returned and sides is left alone.
    if (look) sides = CF9::Helper::GetVisualFoodExtendList(id);
    else Log::Error("[可视化配置][{}-{}]食物ID:{}继承的{} 未找到对应的预制体", WorldId, KitchenId, id, heir->p2);
    return look ? look : GetFoodById(id);
}

// "1001_lv_hot" with food 1001 at level 2 gives "_1001_2" and "_1001_2_1".
void Ym_FightLvMono::DoRexList(Names& list, std::string_view text) const {
    // Grows piece by piece, and each name put in the list is a snapshot of it. Names are added
    // only at a level word that follows a number, so a text such as "hot" adds none.
    std::string made;
    std::optional<int> number; // the part before, if it was one
    for (std::string_view piece : Pieces(text, '_')) {
        const std::string part(piece);
        if (number && (part == "lv" || part == "LV" || part == "Lv" || part == "lV")) {
            // A food level above 0 wins; otherwise the number is read as a device. If neither has
            // a level, the loop adds nothing.
            int lv = m_Level->GetFoodLvById(*number);
            for (lv = lv > 0 ? lv : m_Level->GetDeviceLvById(*number); lv > 0; --lv) list.push_back(made += fmt::format("_{}", lv));
        } else {
            made += "_" + part;
        }
        // Holds for the very next piece only: in "1001_hot_lv" the "hot" clears it, and "lv" is
        // then taken as plain text.
        number = ReadNumber(part);
    }
}

// Lists names from special to plain, and a double does no harm because the first hit wins. Food 7
// at level 2, a stack of 3, empty ri and ex "x" gives "7_2_x" and "7_1_x" (twice), "7_x" (twice),
// "7_2_3", "7_1_3", "7_2", "7_1". cfg is read unchecked, so it must not be null.
Ym_FightLvMono::Names Ym_FightLvMono::GetFoodAssetsList(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const {
    Names suffixes, names;
    for (int n = lv; n > 0; --n) {
        auto expand = [&](std::string_view pattern) {
            // A pattern for which Format yields nothing is left out.
            if (auto text = Format(pattern, n, stackcount)) DoRexList(suffixes, *text);
        };
        if (!ex.empty()) {
            if (!cfg->ri.empty()) expand(cfg->ri + "_" + std::string(ex));
            expand(ex);
            // Added literally as well, because DoRexList drops an ex that has no level word.
            suffixes.push_back("_" + std::string(ex));
        }
        if (!cfg->ri.empty()) expand(cfg->ri);
    }
    for (auto& suffix : suffixes)
        for (int n = lv; n > 0; --n) names.push_back(fmt::format("{}_{}{}", id, n, suffix));
    for (auto& suffix : suffixes) names.push_back(fmt::format("{}{}", id, suffix));
    for (int n = lv; n > 0; --n) names.push_back(fmt::format("{}_{}_{}", id, n, stackcount));
    for (int n = lv; n > 0; --n) names.push_back(fmt::format("{}_{}", id, n));
    return names;
}

// Looks that follow another device or food.
void Ym_FightLvMono::AddScriptLooks(Names& names, int id, int lv, int stackcount) const {
    const auto& scripts = m_Level->Tables().m_VisualConfig;
    if (!scripts) return;
    // The other's level is the outer loop, so a higher level of the other outranks a higher level
    // of this food. Food 7 at level 2 with other 9 at level 1 and a stack of 3 gives "7_2_9_1",
    // "7_2_9_1_3", "7_1_9_1", "7_1_9_1_3".
    auto follow = [&](int other, int otherLv) {
        for (int d = otherLv; d > 0; --d)
            for (int n = lv; n > 0; --n) {
                names.push_back(fmt::format("{}_{}_{}_{}", id, n, other, d));
                names.push_back(fmt::format("{}_{}_{}_{}_{}", id, n, other, d, stackcount));
            }
    };
    // The device row comes before the food row, so a look that follows a device is preferred.
    if (const CF9* row = scripts->GetVisualFoodRenderer_Lv_DId_DLV(id); row && row->p2 > 0)
        follow(row->p2, m_Level->GetDeviceLvById(row->p2));
    if (const CF9* row = scripts->GetVisualFoodRenderer_Lv_FId_FLV(id); row && row->p2 > 0)
        follow(row->p2, m_Level->GetFoodLvById(row->p2));
}

Node* Ym_FightLvMono::GetFoodByIdLv(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const {
    Names names = GetFoodAssetsList(id, lv, cfg, stackcount, ex);
    // Appended after the food's own names, so these are tried when none of those exists.
    AddScriptLooks(names, id, lv, stackcount);
    const auto& scripts = m_Level->Tables().m_VisualConfig;
    if (auto* rows = scripts ? scripts->GetVisualFoodRenderer_Lv_FId_DLV(id) : nullptr)
        for (const CF9* row : *rows) {
            if (row->p3 < 1) continue;
            // With p4 set, its level and those below are tried: 2 gives 2, 1. Without it, this
            // food's level goes first and then 3, 2, 1, whatever level p3 itself has.
            std::vector<int> levels = row->p4 < 1 ? std::vector<int>{lv, 3, 2, 1} : std::vector<int>();
            for (int n = row->p4; n > 0; --n) levels.push_back(n);
            for (int n : levels)
                names.push_back(fmt::format("{}_{}", row->p3, n)), names.push_back(fmt::format("{}_{}_{}", row->p3, n, stackcount));
        }
    Node* look = FirstLook("ListFood", names);
    if (!look)
        Log::Error("[{}-{}]食物ID:{}, 等级:{}, 特殊后缀:{}, 未找到对应的预制体:[{}]", WorldId, KitchenId, id, lv, cfg->ri,
                   fmt::join(names, ","));
    return look;
}

Node* Ym_FightLvMono::GetFoodUIByIdLv(int id, int lv, const CF4* cfg, int stackcount, std::string_view ex) const {
    // The same names as for the food in the kitchen, but without the rows that borrow another
    // food's look. A missing icon returns null and logs nothing.
    Names names = GetFoodAssetsList(id, lv, cfg, stackcount, ex);
    AddScriptLooks(names, id, lv, stackcount);
    return FirstLook("ListFoodUI", names);
}
