/*
 * Shows the boosters in force in four slots, each lit once a copy of its large icon has flown in.
 * The bar finds out which boosters are used and gives their slots consecutive places; each slot
 * then runs its own entrance. Later OnUpdateUI drives the active slots, and a timed one hides
 * itself when its seconds run out. Init must come first, as it supplies the level and the full
 * width of the time bar.
 */
#include "level/display/Ym_FightTopItemBufBar.h"

#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "level/display/Ym_FightFlyAni.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/player/GUserData.h"

void Ym_FightTopItemBuf::Init(Ym_FightDataManager& level, int item, Node* shown) {
    m_Level = &level;
    m_ItemId = item;
    m_Shown = shown;
    Bind(*GetNode());
    // Taken before OnUpdate ever narrows the bar, since each later width is a share of this one.
    m_MaxWidth = m_TimeLimitRect->Size().x;
    GetNode()->SetActive(false);
}

void Ym_FightTopItemBuf::Show(int index, int useCount) {
    if (GetNode()->ActiveSelf()) return OnShowItem(); // granted once more
    // Places run to the left: index 2 stands at x = -140.
    GetNode()->SetPosition(glm::vec2(-Step * float(index), GetNode()->Position().y));
    GetNode()->SetActive(true);
    // Hidden until the copy lands. While m_TimeLimit is inactive, OnUpdate returns early and can't
    // count down too soon.
    for (Node* part : {m_light.Get(), m_icon.Get(), m_unlimited.Get(), m_TimeLimit.Get()}) part->SetActive(false);
    StartRoutine(FlyIn(index, useCount));
}

Task<> Ym_FightTopItemBuf::FlyIn(int index, int useCount) {
    // Staggers the entrances: index 0 waits 0.3 s, index 2 waits 0.9 s.
    co_await Seconds(0.3f * float(index + 1));
    Node* copy = Copy(*m_Shown, GetNode());
    // Whole-number division: three boosters with indices 0 to 2 get offsets -1, 0 and 1.
    copy->SetWorldPosition(glm::vec2(m_Shown->WorldPosition()) + glm::vec2(index - (useCount - 1) / 2, 0)); // a unit apart
    copy->SetWorldScale(m_Shown->WorldScale());
    copy->SetActive(true);
    if (auto* animator = copy->FindIn<Animator>(Search::All)) {
        co_await YmAnimatorExt::PlayAsync(*animator, "item_use_show");
        animator->SetEnabled(false);
    }
    glm::vec2 to = m_icon->WorldPosition();
    auto* flight = copy->Add<Ym_FightFlyAni>();
    flight->SetTarget(*m_icon, {to.x, copy->WorldPosition().y}, to);
    flight->SetCompletedTrigger([this] { OnShowItem(); });
}

void Ym_FightTopItemBuf::OnShowItem() {
    using Item = GUserData::Item;
    Item form = Item(m_Level->Items.GetUsingItem(m_ItemId));
    bool timed = GUserData::IsBufItem(form);
    m_light->SetActive(true);
    m_icon->SetActive(true);
    // A form that is neither timed nor the base item is the unlimited one.
    m_unlimited->SetActive(!timed && !GUserData::IsBaseItem(form));
    m_TimeLimit->SetActive(timed);
    // The seconds left now count as the full bar, so with 30 noted here, 15 left gives half the
    // width.
    m_BufItemTimeMaxSeconds = m_Level->Items.GetUsingItemBufSeconds(m_ItemId);
    YmKitchenSoundsManager::Play(Sound::BoosterOn);
}

void Ym_FightTopItemBuf::OnUpdate() {
    if (!m_TimeLimit->ActiveSelf()) return;
    float left = m_Level->Items.GetUsingItemBufSeconds(m_ItemId);
    if (left <= 0) return GetNode()->SetActive(false);
    m_TimeLimitRect->SetSize({m_MaxWidth * std::min(1.f, left / m_BufItemTimeMaxSeconds), m_TimeLimitRect->Size().y});
}

// ---------------------------------------------------------------- the bar

void Ym_FightTopItemBufBar::Init(Ym_FightDataManager& level, Node& shown) {
    // The order must match icon1 to icon4, both in the bar and among the large icons, because they
    // are paired by index.
    static constexpr Enum_CD0_GConfig_data items[] = {Enum_CD0_GConfig_data::超级炊具, Enum_CD0_GConfig_data::双倍收入,
                                                      Enum_CD0_GConfig_data::立即烹饪, Enum_CD0_GConfig_data::自动上菜};
    m_Level = &level;
    Bind(*GetNode());
    auto slots = Slots();
    for (std::size_t i = 0; i < slots.size(); ++i) slots[i]->Init(level, int(items[i]), shown.Find(fmt::format("icon{}", i + 1)));
}

int Ym_FightTopItemBufBar::ShowItemUse() {
    std::vector<int> used;
    for (auto* slot : Slots())
        if (m_Level->Items.IsUsingItem(Enum_CD0_GConfig_data(slot->Item()))) used.push_back(slot->Item());
    OnFightUsingItem(used);
    return int(used.size());
}

void Ym_FightTopItemBufBar::OnFightUsingItem(const std::vector<int>& items) {
    if (items.empty()) return;
    auto slots = Slots();
    // New boosters go behind the slots already showing: with two active, the next gets index 2.
    int index = int(std::ranges::count_if(slots, [](auto* slot) { return slot->GetNode()->ActiveSelf(); }));
    for (int item : items)
        for (auto* slot : slots)
            if (slot->Item() == Ym_FightUsingItems::GetRealItem(item)) slot->Show(index++, int(items.size()));
    YmKitchenSoundsManager::Play(Sound::BoostersIn);
}

void Ym_FightTopItemBufBar::OnUpdateUI() {
    for (auto* slot : Slots())
        if (slot->GetNode()->ActiveSelf()) slot->OnUpdate();
}
