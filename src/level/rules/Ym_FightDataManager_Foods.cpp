/*
 * Moves foods between slots and turns served dishes into income for the goal. An existing food
 * enters through OnGenerateFood, which tries a merge with a food already on a slot, then a recipe
 * on a device, then a craft row that needs none; what such a row yields goes through
 * OnGenerateNewFood, which tries the recipe before the merge. A null slot as the answer means that
 * nothing took the food. On the earning side m_CurrentTargetValueDelay rises at once, while
 * m_CurrentTargetValue follows when the credit lands.
 */
#include "engine/core/Log.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

// Where foods go, and what they earn.

// ---------------------------------------------------------------- serving

Ym_Customer* Ym_FightDataManager::CustomerForServeFood(int foodId) const {
    // The comparison is strict, so among equally patient customers the one earlier in the list is
    // served.
    Ym_Customer* first = nullptr;
    for (auto& customer : CustomerListInFight)
        if (customer->WantFood(foodId) && (!first || customer->m_Patience < first->m_Patience)) first = customer.Raw();
    return first;
}

// With 50 credited and a value of 20, the delayed total is 70 at once and m_CurrentTargetValue
// reaches 70 after CreditSeconds. CheckEnd judges by the delayed total, so a flying credit already
// counts there.
void Ym_FightDataManager::Credit(int value, const Node* icon) {
    m_CurrentTargetValueDelay += value;
    m_CreditsInFlight.push_back(value);
    Waits.After(CreditSeconds, [this] {
        // The amount is read from the list, not captured, because OnDoubleCoin may have doubled it
        // in flight. Taking the front fits because all credits wait equally long.
        m_CurrentTargetValue += m_CreditsInFlight.front();
        m_CreditsInFlight.erase(m_CreditsInFlight.begin());
    });
    if (Stage() && icon) Stage()->ShowCredit(*icon, value);
}

void Ym_FightDataManager::OnTriggerServeFood(int foodId, const Node* icon) {
    bool twice = Items.IsUsingItem(Enum_CD0_GConfig_data::双倍收入);
    int price = 0;
    switch (LevelCfg->t_enum) {
    case Enum_CF2_1_t::上一定的菜品:
        price = CookPriceFood;
        Credit(1, icon);
        YmKitchenSoundsManager::Play(Sound::Dish);
        break;
    case Enum_CF2_1_t::获得一定点赞: break; // likes come from good service alone
    case Enum_CF2_1_t::获得一定金币:
        // The extra of an eased level is dropped while double income runs. At a price of 20 and an
        // extra of 5, a dish credits 25 normally and 20 + 20 when doubled.
        price = GetFoodPriceById(foodId) + (twice ? 0 : CookPriceExAdd);
        Credit(price, icon);
        // The second share of a doubled dish skips the flight and lands now. m_CurrentBasicCoin
        // below still grows by a single price.
        if (twice) m_CurrentTargetValue += price, m_CurrentTargetValueDelay += price;
        YmKitchenSoundsManager::Play("get_coin.mp3");
        break;
    }
    m_CurrentBasicCoin += price;
    ++Figures.FoodServeCount;
    CountAct(YmEnum_ActCollectType::盘子, 1, nullptr);
    Ym_FightManager::Instance().CountTask(104, 1);
}

void Ym_FightDataManager::OnTriggerServeFoodGood(const Node* icon) {
    if (LevelCfg->t_enum != Enum_CF2_1_t::获得一定点赞) return;
    Credit(1, icon);
    YmKitchenSoundsManager::Play(Sound::Like);
    m_CurrentBasicCoin += CookPriceGood;
    Ym_FightManager::Instance().CountTask(105, 1);
}

void Ym_FightDataManager::OnTriggerComboCoin(int coin) {
    m_CurrentCoinCombo += coin;
    // Combo coins are kept for the payout whatever the goal is, and undoubled; toward the goal
    // they count only if it asks for coins, and then without a flight.
    if (LevelCfg->t_enum != Enum_CF2_1_t::获得一定金币) return;
    int credit = Items.IsUsingItem(Enum_CD0_GConfig_data::双倍收入) ? 2 * coin : coin;
    m_CurrentTargetValue += credit;
    m_CurrentTargetValueDelay += credit;
}

void Ym_FightDataManager::OnDoubleCoin() {
    // The landed sum doubles first and the total is rebuilt from it. With 30 landed and credits of
    // 10 and 5 in flight, this gives 60 landed, 20 and 10 flying, and a total of 90.
    m_CurrentTargetValueDelay = m_CurrentTargetValue *= 2;
    for (int& credit : m_CreditsInFlight) m_CurrentTargetValueDelay += credit *= 2;
}

int Ym_FightDataManager::GetFoodPriceById(int id) const {
    std::set<int> counted;
    return PriceOf(id, id, 0, counted);
}

// A merged dish costs the sum of its parts; a plain part counts once.
int Ym_FightDataManager::PriceOf(int rootId, int id, int depth, std::set<int>& counted) const {
    // Stops merge lists that lead round in a circle; the test against id and rootId below catches
    // just the direct ones. The branch then counts as 0.
    if (depth > 10) {
        Log::Error("Ym_FightConfig.GetFoodPriceById,餐厅{}的[{}]食物[{}]价格查询递归错误！", Id.kitchen, rootId, id);
        return 0;
    }
    const CF4* food = m_Config.GetFoodCfgById(id);
    if (!food) {
        Log::Error("Ym_FightConfig.GetFoodPriceById,餐厅{}的[{}]食物[{}]合成配置信息未找到", Id.kitchen, rootId, id);
        return 0;
    }
    int price = 0;
    for (int part : food->MergeFoodList)
        if (part != id && part != rootId) price += PriceOf(rootId, part, depth + 1, counted);
    // The list decides, not the sum: a merged dish whose parts add up to 0 does not fall back to a
    // price of its own.
    if (!food->MergeFoodList.empty()) return price;
    if (m_Config.m_VisualConfig)
        if (auto special = m_Config.m_VisualConfig->GetVisualSubFoodSpecialPrice(*this, id, counted)) return *special;
    // The set is shared by the whole walk. Parts A at 5 and B at 7, with A reached again through
    // another part, give 5 + 7 + 0 = 12.
    return counted.insert(id).second ? food->Price(GetFoodLvById(id)) : 0;
}

// ---------------------------------------------------------------- moving on

Ym_DeviceTool* Ym_FightDataManager::OnGenerateFood(Ym_DeviceTool* tapped, Ym_Food& food) {
    if (food.Id < 1) return nullptr;
    if (food.DeviceId < 1) Log::Error("食物存放的设备ID异常,ID:{}", food.Id);
    int id = food.Id;
    Ym_DeviceTool* target = OnDoFoodMerge(id);
    // The device the food lies on is left out of the search, or the food could be sent straight
    // back to it.
    if (!target) target = OnDoRecipe(id, FindRecipe(id, food.DeviceId), tapped);
    // Takes the first craft row without a device whose product finds a slot; once target is set,
    // later rows do nothing.
    if (!target)
        for (const CF5& row : m_Config.m_CF5_Craft->data)
            if (!target && row.f1 == id && row.did < 1 && row.fr > 0) target = OnGenerateNewFood(tapped, row.fr);
    if (!target) return nullptr;
    // If the target is another slot, the result now lies there and the source has to go, or both
    // would remain. The sound uses the id copied earlier.
    if (target != food.m_DeviceTool) food.TriggerDestory();
    PlayFoodSound(id);
    return target;
}

Ym_DeviceTool* Ym_FightDataManager::OnGenerateNewFood(Ym_DeviceTool* tool, int foodId) {
    if (foodId < 1) return nullptr;
    // Device 0 excludes no recipe, as a new food lies nowhere yet.
    Ym_DeviceTool* target = OnDoRecipe(foodId, FindRecipe(foodId, 0), tool);
    if (!target) target = OnDoFoodMerge(foodId);
    if (target) PlayFoodSound(foodId);
    return target;
}

Ym_FightDataManager::Recipes Ym_FightDataManager::FindRecipe(int foodId, int deviceId) const {
    Recipes recipes;
    // A dv of 0 fits any device level, other values must match exactly: at level 2, rows with 0 or
    // 2 pass, but not 1 or 3. The result points into the config table and must not outlive its
    // rows.
    for (const CF5& row : m_Config.m_CF5_Craft->data)
        if (row.f1 == foodId && row.did > 0 && row.did != deviceId && (row.dv == 0 || row.dv == GetDeviceLvById(row.did)))
            recipes.push_back(&row);
    return recipes;
}

// The slot with the lowest order takes it; the tapped slot before all others.
Ym_DeviceTool* Ym_FightDataManager::OnDoRecipe(int foodId, const Recipes& recipes, Ym_DeviceTool* tapped) {
    Ym_DeviceTool* target = nullptr;
    const CF5* chosen = nullptr;
    for (const CF5* row : recipes) {
        Ym_Device* device = GetDeviceById(row->did);
        if (!device) continue;
        for (Ym_DeviceTool* tool : device->GetCanStorageFoodToolList(row->fr)) {
            // Nothing replaces the tapped slot once it is found. Otherwise orders of 3, 1 and 2
            // end at 1; if either slot lacks its m_ToolObject, the earlier find stays.
            if (target && target == tapped) continue;
            bool before = target && tool->m_ToolObject && target->m_ToolObject && tool->Order() < target->Order();
            if (!target || tool == tapped || before) target = tool, chosen = row;
        }
    }
    if (!target) return nullptr;
    // A slot is filled in one of three ways: several pieces at once, one more on a stack, or a new
    // food that starts cooking. The first two add the product fr, the last starts from the
    // ingredient foodId.
    if (chosen->td < 1 && chosen->frc > 1) {
        target->Device().AddFood(chosen->fr, chosen->frc, false);
        return target;
    }
    if (target->HaveFood()) { // one more on a stack
        target->Device().AddFood(chosen->fr, 1, false);
        return target;
    }
    Ref<Ym_Food> food(new Ym_Food(*this, foodId, std::max(1, GetFoodLvById(foodId))));
    food->DeviceId = target->DeviceId();
    target->OnStartCookingNewFood(food, chosen);
    if (chosen->ts1 < 1) food->FoodCooked(true, false);
    return target;
}

Ym_DeviceTool* Ym_FightDataManager::OnDoRecipeWithoutTool(int foodId) {
    for (const CF5& row : m_Config.m_CF5_Craft->data) {
        // The product is placed by a merge alone, no device is tried for it. If it finds no
        // partner, the next matching row gets its turn.
        Ym_DeviceTool* target = row.f1 == foodId && row.did < 1 && row.fr > 0 ? OnDoFoodMerge(row.fr) : nullptr;
        if (!target) continue;
        PlayFoodSound(foodId);
        return target;
    }
    return nullptr;
}

Ym_DeviceTool* Ym_FightDataManager::OnDoFoodMerge(int foodId) {
    auto* rules = m_Config.GetFoodMergeCfgById(foodId);
    if (!rules) return nullptr;
    Ym_DeviceTool* target = nullptr;
    int result = 0;
    // The lowest order wins across all rules, so result has to change together with target. The
    // partner becomes the result in its own slot; the incoming food is not touched here, which is
    // why OnGenerateFood removes it.
    for (auto& rule : *rules)
        for (Ym_DeviceTool* tool : GetDeviceToolsWhereHaveFood(rule.Id2))
            if (!target || tool->Order() < target->Order()) target = tool, result = rule.TargetId;
    if (target) target->OnChangeFood(result);
    return target;
}

// ---------------------------------------------------------------- look-ups

std::vector<Ym_DeviceTool*> Ym_FightDataManager::GetDeviceToolsWhereHaveFood(int foodId) const {
    std::vector<Ym_DeviceTool*> tools;
    for (auto& device : m_DeviceList)
        for (Ym_DeviceTool* tool : device->FindToolsHaveFood(foodId)) tools.push_back(tool);
    return tools;
}
std::vector<Ym_DeviceTool*> Ym_FightDataManager::GetDeviceToolsProductFood(int foodId) const {
    std::vector<Ym_DeviceTool*> tools;
    for (auto& device : m_DeviceList)
        for (Ym_DeviceTool* tool : device->FindToolsCanProductFood(foodId)) tools.push_back(tool);
    return tools;
}

Ym_DeviceTool* Ym_FightDataManager::FindDeviceTool(int id) const {
    Ym_Device* device = GetDeviceById(id);
    return device && !device->m_ToolList.empty() ? device->m_ToolList.front().Raw() : nullptr;
}
Ym_Food* Ym_FightDataManager::FindFood(int id) const {
    // Foods without an m_FoodObject are passed over, so null does not prove that no slot holds the
    // food.
    for (Ym_DeviceTool* tool : GetDeviceToolsWhereHaveFood(id))
        if (tool->m_Food->m_FoodObject) return tool->m_Food.Raw();
    return nullptr;
}

void Ym_FightDataManager::PlayFoodSound(int foodId) const {
    const CF4* food = m_Config.GetFoodCfgById(foodId);
    if (food && int(food->cs_enum) > 0) YmKitchenSoundsManager::Play(int(food->cs_enum));
}

void Ym_FightDataManager::OnInitFoodBeforeStartFight(int deviceId, int foodId) {
    Ym_Device* device = GetDeviceById(deviceId);
    bool room = device && std::ranges::any_of(device->m_ToolList, [](auto& tool) { return tool->HaveStorage() && !tool->HaveFood(); });
    // Also logged when the device exists but has no empty slot that can store a food.
    if (!room) return Log::Error("OnInitFoodBeforeStartFight,设备{}未找到", deviceId);
    Ym_DeviceTool* tool = device->AddFood(foodId, 1, false);
    if (!tool) return;
    // The first cooking is skipped: the food starts in its second one if it has that, else as
    // done. The update by 0 then runs the slot under its new status without time passing.
    tool->Status = tool->m_Food->CanCooking2() ? Ym_DeviceTool::Cooking2 : Ym_DeviceTool::Cooking1_Done;
    tool->OnUpdate(0);
}
