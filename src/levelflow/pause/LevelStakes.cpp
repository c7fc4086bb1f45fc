#include "levelflow/pause/LevelStakes.h"

#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "foundation/scene/YmGameObject.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/pause/Ym_Popup_LostItem.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"

namespace {
constexpr std::size_t MostShown = 4;
constexpr int LifeOrder = 190;
const AssetKey heartIcon("Assets/Kitchen/UI_Pub/Sprites/icon/heart_icon.png");
const TextId LoseThings{9301046}, LoseLife{9301047};

std::vector<Ym_ActFightConfirmCheck> Checks() {
    const LevelStart& start = Ym_FightManager::Instance().Current();
    std::vector<Ym_ActFightConfirmCheck> checks;
    if (auto* activities = Service<LevelActivities>::Get()) Safely("what is at stake", [&] { checks = activities->ConfirmChecks(start); });
    if (start.CostsLife() && !GUserData::Instance().IsIthewInInfinite())
        checks.insert(checks.begin(), {.Order = LifeOrder, .items = {{Ym_ActFightConfirmItemType::Thew, heartIcon, 1}}});
    std::ranges::stable_sort(checks, {}, &Ym_ActFightConfirmCheck::Order);
    return checks;
}
} // namespace

std::optional<Ym_ActFightConfirmCheck> LevelStakes::OnCheckActConfirmProgress() {
    for (auto& check : Checks())
        if (!check.warning.empty() || !check.panel.empty()) return check;
    return std::nullopt;
}

LevelStakes::Items LevelStakes::OnCheckActConfirmItem() {
    Items items;
    for (auto& check : Checks())
        if (items.size() < MostShown) items.insert(items.end(), check.items.begin(), check.items.end());
    return items;
}

Task<> LevelStakes::OnCheckActConfirmPause() {
    auto progress = OnCheckActConfirmProgress();
    if (progress && !progress->warning.empty() && co_await Ym_Popup_LostItem::ShowProgress(progress->warning)) co_return;
    Items items = OnCheckActConfirmItem();
    if (items.empty()) QuitLevel();
    else co_await Ym_Popup_LostItem::Show(Ym_ActFightConfirmType::Pause, items);
}

void LevelStakes::ShowItems(const Items& items, Node& cell, YmUILangText& detail) {
    detail.OnSetLanCfgId(items.size() == 1 && items[0].ItemType == Ym_ActFightConfirmItemType::Thew ? LoseLife : LoseThings);
    YmGameObjectExtensions::RemoveChildren(*cell.Parent(), cell.Name());
    for (std::size_t i = 0; i < std::min(MostShown, items.size()); ++i) {
        Node* copy = Copy(cell, cell.Parent());
        Node *icon = copy->Find("Icon"), *count = copy->Find("Count");
        copy->SetName(fmt::format("stake{}", i + 1));
        icon->SetActive(!items[i].Icon.empty());
        if (icon->ActiveSelf()) YmGameResManager::SetSprite(*icon->Get<Image>(), items[i].Icon);
        count->SetActive(items[i].Count > 0);
        count->Get<Text>()->SetText(std::to_string(items[i].Count));
        copy->SetActive(true);
    }
}
