/*
 * Builds the picture of a dish for an order bubble. Init copies the kitchen's look of the dish, or
 * of another dish it is drawn like, lets the parts inside fill themselves, and then flattens the
 * copy into one row of images. The parts must be filled before the flattening, which destroys
 * them.
 */
#include "level/customers/Ym_MonoUIFood.h"

#include "engine/core/Log.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/LevelLook.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/rules/Ym_FightDataManager.h"

namespace {

// The pictures of an icon side by side, those that lie deepest first: parts of one dish reach into each other.
void Flatten(Node& icon) {
    auto pictures = icon.FindAllIn<Image>(Search::BelowStart);
    // Stable, so pictures at equal depth keep the order they were found in: z of 0, 5 and 2 gives
    // 5, 2, 0.
    std::ranges::stable_sort(pictures, std::ranges::greater{}, [](Image* image) { return image->GetNode()->WorldPosition().z; });
    for (Image* picture : pictures) {
        if (picture->GetNode() == &icon) continue;
        picture->GetNode()->SetParent(&icon);
        picture->GetNode()->SetSiblingIndex(icon.ChildCount() - 1);
    }
    // Only now, when the pictures have moved out from under them; sooner, they would take the
    // pictures along.
    for (auto* part : icon.FindAllIn<Ym_MonoUIFoodItem>(Search::All)) part->GetNode()->Destroy();
}

} // namespace

void Ym_MonoUIFood::Init(Ym_FightDataManager& level, int food) {
    Id = food;
    Bind(*GetNode());
    // A us of 0.02 becomes 0.1, so the icon can't shrink to nothing.
    if (const CF4* row = level.Tables().GetFoodCfgById(food)) GetNode()->SetScale({glm::vec2(std::max(0.1f, row->us)), 1});
    const Ym_FightLvMono& kitchen = *level.Kitchen();
    const auto& scripts = level.Tables().m_VisualConfig;
    const CF9* heir = scripts ? scripts->GetVisualFoodExtends(food) : nullptr; // drawn like another dish, with some of its parts
    Node* look = heir && heir->p2 > 0 ? kitchen.GetFoodUIById(heir->p2) : nullptr;
    std::vector<int> parts;
    if (look) parts = CF9::Helper::GetVisualFoodExtendList(food);
    else look = kitchen.GetFoodUIById(food);
    if (!look) {
        // A kitchen without ListFoodUI gets no error, but in both cases m_Icon stays unset and
        // Icon() returns null.
        if (kitchen.GetNode()->Find("ListFoodUI")) Log::Error("找不到菜品UI:{}", food);
        return;
    }
    m_Icon = Copy(*look, m_Container);
    m_Icon->SetPosition(glm::vec3(0));
    for (auto* part : m_Icon->FindAllIn<Ym_MonoUIFoodItem>(Search::All)) {
        // With 12 and 15 in the list, a part with Id 13 is switched off. An empty list leaves the
        // parts as the look has them.
        if (!parts.empty()) part->GetNode()->SetActive(std::ranges::find(parts, part->Id) != parts.end());
        if (part->GetNode()->ActiveSelf()) part->Init(level);
    }
    LevelLook::InitAll(*m_Icon);
    Flatten(*m_Icon);
}

void Ym_MonoUIFood::ShowTick() {
    m_Container->SetActive(false);
    m_TickIcon->GetNode()->SetActive(true);
    m_TickIcon->Play("tick_ani");
}

void Ym_MonoUIFood::DebugInfo(const CF4* food) {
    if (!m_TextPrice) return;
    const Ym_FightManager& controller = Ym_FightManager::Instance();
    // A null food hides the text too, and so does a controller with no level data.
    bool shows = food && controller.ShowFoodPrice && controller.FightData();
    if (shows) m_TextPrice->SetText(std::to_string(controller.FightData()->GetFoodPriceById(food->id)));
    m_TextPrice->GetNode()->SetActive(shows);
}

void Ym_MonoUIFoodItem::Describe(Fields& f) { f("Id", &Id), f("ex", &ex); }

void Ym_MonoUIFoodItem::Init(const Ym_FightDataManager& level) {
    // Cleared before the Id is checked, so a part with an Id below 1 ends up empty.
    for (auto children = GetNode()->Children(); auto& child : children) child->Destroy();
    if (Id < 1) return;
    const CF4* food = level.Tables().GetFoodCfgById(Id);
    if (!food) return Log::Error("Ym_MonoFoodItem.Init, 无法找到食物ID:{}的配置", Id);
    // A food at level 0 is drawn as level 1.
    if (Node* look = level.Kitchen()->GetFoodUIByIdLv(Id, std::max(1, level.GetFoodLvById(Id)), food, 1, ex))
        Copy(*look, GetNode())->SetPosition(glm::vec3(0));
}
