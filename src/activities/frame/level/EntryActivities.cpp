#include "activities/frame/level/Ym_ActFightDrop.h"
#include "activities/frame/level/Ym_Popup_LeftIcon.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Component.h"
#include "foundation/scene/YmGameObject.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "level/control/Ym_FightManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// The running rows that have something to show at a level, by one of their columns; equal ones stay in the table's order.
template <class Shows>
PopupManager::Rows RowsAtLevel(int PopupColumns::* order, Shows shows) {
    PopupManager::Rows rows;
    for (PopupDataConfig* row : PopupManager::Instance().GetFightAvailablePopConfig())
        if (auto* event = row->Entry().As<LevelActivities>())
            Safely(row->resourceName, [&] {
                if (shows(*row, *event)) rows.push_back(row);
            });
    std::ranges::stable_sort(rows, {}, order);
    return rows;
}

constexpr std::size_t MostTags = 2;
constexpr float SwingSeconds = 0.6f, ToTheCeiling = 600;
constexpr int MostIcons = 3;

bool CheckActAvailable(const PopupDataConfig& row, LevelActivities& event, const Ym_FightLevelParams& level) {
    switch (row.pt11t_enum) {
    case Enum_PopupDataConfig_pt11t::主线关卡: return level.type == LevelType::MainLine;
    case Enum_PopupDataConfig_pt11t::季节活动关卡: return event.KindOf(level.type).has_value();
    case Enum_PopupDataConfig_pt11t::蓝色关卡: return level.isBlueLevel;
    case Enum_PopupDataConfig_pt11t::旗帜关卡: return level.isFlagLevel;
    default: return true;
    }
}

// The column of tags beside a popup of the blue level: two at most, by the rows' `pw`.
class Ym_ActFightDropContainer final : public Component {
    COMPONENT(Ym_ActFightDropContainer)
public:
    void Show(Ym_ActFightDropEntryType entryType, const LevelStart& start) { // in place of those it has
        using enum Ym_ActFightDropEntryType;
        ++m_Filling;
        YmGameObjectExtensions::RemoveChildren(*GetNode());
        if (!start.params.isBlueLevel) return;
        auto hasTag = [&](PopupDataConfig& row, LevelActivities& event) {
            bool here = entryType == PopLevel ? row.ShowPopup_level() : entryType == Win ? row.ShowDialogWin() : row.ShowDialogLose();
            return here && row.pn.size() > 1 && event.HasTag(entryType, start);
        };
        Fill(entryType, RowsAtLevel(&PopupColumns::pw, hasTag)).Forget();
    }

private:
    int m_Filling = 0; // a later call takes over

    Task<> Fill(Ym_ActFightDropEntryType entryType, std::vector<PopupDataConfig*> rows) {
        auto stale = [this, filling = m_Filling] { return !Alive() || filling != m_Filling; };
        std::vector<Ref<Ym_ActFightDrop>> tags;
        for (PopupDataConfig* row : rows) {
            if (tags.size() == MostTags) break;
            Ref<Template> made = co_await YmGameResManager::LoadPrefab(fmt::format("Assets/Kitchen/{}.prefab", row->pn));
            if (stale()) co_return;
            if (!made) continue;
            Ref<Node> node = made->Instantiate(GetNode());
            node->SetName(row->resourceName);
            node->SetActive(false);
            Ref<Ym_ActFightDrop> tag = co_await Prepare(*node, *row, entryType);
            if (stale()) co_return;
            if (tag) tags.push_back(tag);
            else node->Destroy();
        }
        if (tags.empty()) co_return;

        if (Node* ropes = tags[0]->GetNode()->Find("board/ropes")) ropes->SetSize({ropes->Size().x, ToTheCeiling});
        for (auto& tag : tags) {
            tag->GetNode()->SetActive(true);
            if (auto* swing = tag->GetNode()->FindIn<Animator>()) swing->Play("activity_in");
        }
        co_await Seconds(SwingSeconds);
        for (auto& tag : tags)
            if (tag) Safely(*tag, [&] { tag->OnShow(); });
    }

    Task<Ref<Ym_ActFightDrop>> Prepare(Node& node, PopupDataConfig& row, Ym_ActFightDropEntryType entryType) {
        Ref<Ym_ActFightDrop> tag(node.Get<Ym_ActFightDrop>());
        if (!tag) {
            Log::Error("吊牌资源不存在,ID:{}", row.id);
            co_return nullptr;
        }
        try {
            tag->SetActConfig(row, entryType);
            co_await tag->OnInit();
            if (tag) tag->OnUpdate(0);
            co_return tag;
        } catch (const std::exception&) { LogCurrentException(row.resourceName); }
        co_return nullptr;
    }
};

// The column of icons on the popup before a level: three at most, by the rows' `pt`.
class Ym_ActFightLeftIcon final : public Component {
    COMPONENT(Ym_ActFightLeftIcon)
public:
    Task<> Init(YmUIDialog& popup, LevelStart start) { // in place of those it has
        const Ref<YmUIDialog> dialog(&popup);
        const int filling = ++m_Filling;
        YmGameObjectExtensions::RemoveChildren(*GetNode());
        auto hasIcon = [&](PopupDataConfig& row, LevelActivities& event) {
            return row.pt > 0 && CheckActAvailable(row, event, start.params) && event.HasLeftIcon(start);
        };
        for (PopupDataConfig* row : RowsAtLevel(&PopupColumns::pt, hasIcon)) {
            Ref<Template> made = co_await YmGameResManager::LoadPrefab("Assets/Kitchen/" + row->pt11);
            if (!Alive() || filling != m_Filling) co_return;
            if (!made) continue;
            Node* node = made->Instantiate(GetNode());
            node->SetName(row->resourceName);
            auto* icon = node->Get<Ym_Popup_LeftIcon>();
            if (!icon) Log::Error("Ym_ActFightLeftIcon: 未找到活动图标组件，act.id={}, act.pt11={}", row->id, row->pt11);
            if (!icon || !Safely(*icon, [&] { icon->Init(*dialog, *row, start); })) node->Destroy();
            if (GetNode()->ChildCount() == MostIcons) break;
        }
    }

private:
    int m_Filling = 0; // a later call takes over
};

constexpr std::string_view AnEvent = "an event of the level";

// The register: it stands for all entries that are LevelActivities. One that fails is logged and passed.
class EntryActivities final : public LevelActivities {
    static const LevelStart& Current() { return Ym_FightManager::Instance().Current(); }

    static LevelActivities* Owner(LevelType type) {
        LevelActivities* owner = nullptr;
        for (LevelActivities* event : PopupEntry::All<LevelActivities>())
            Safely(AnEvent, [&] { owner = !owner && event->KindOf(type) ? event : owner; });
        return owner;
    }

    // In the table's order, and then the one whose level it is, if its time is up.
    static std::vector<LevelActivities*> Running() {
        std::vector<LevelActivities*> events;
        auto join = [&](LevelActivities* event) {
            if (event && !std::ranges::count(events, event)) events.push_back(event);
        };
        for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
            if (auto* event = row.Entry().As<LevelActivities>(); event && row.TakesPart())
                Safely(row.resourceName, [&] { join(row.IsAvailable() ? event : nullptr); });
        join(Owner(Current().params.type));
        return events;
    }

    template <class Call, class... Args>
    static void Tell(Call call, Args&&... args) {
        for (LevelActivities* event : Running()) Safely(AnEvent, [&] { (event->*call)(args...); });
    }
    template <class Call>
    static auto Gather(Call call, const LevelStart& start) {
        std::invoke_result_t<Call, LevelActivities&, const LevelStart&> all;
        for (LevelActivities* event : Running())
            Safely(AnEvent, [&] { std::ranges::move((event->*call)(start), std::back_inserter(all)); });
        return all;
    }
    template <class T, class Argument>
    static T AskOwner(LevelType type, T (LevelActivities::*call)(Argument) const, std::type_identity_t<Argument> argument) {
        T answer{};
        if (LevelActivities* owner = Owner(type)) Safely(AnEvent, [&] { answer = (owner->*call)(argument); });
        return answer;
    }

    void CheckAct(LevelStart& start) override { Tell(&LevelActivities::CheckAct, start); }
    void OnRunning(const LevelStart& start) override { Tell(&LevelActivities::OnRunning, start); }
    void CountTask(int taskType, int count) override { Tell(&LevelActivities::CountTask, taskType, count); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override { return Gather(&LevelActivities::OnWin, start); }
    void OnLose(const LevelStart& start) override { Tell(&LevelActivities::OnLose, start); }
    void OnClearAllActData(const LevelStart& start) override { Tell(&LevelActivities::OnClearAllActData, start); }
    void OnLeave(const LevelStart& start, Ym_FightResultState result) override { Tell(&LevelActivities::OnLeave, start, result); }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        return Gather(&LevelActivities::ConfirmChecks, start);
    }

    std::optional<LevelKind> KindOf(LevelType type) const override { return AskOwner(type, &LevelActivities::KindOf, type); }
    std::optional<Title> PauseTitle(const LevelStart& start) const override {
        return AskOwner(start.params.type, &LevelActivities::PauseTitle, start);
    }
    bool CanRestart(const LevelStart& start) const override { return AskOwner(start.params.type, &LevelActivities::CanRestart, start); }
    Task<bool> ShowResult(bool won, std::vector<LevelAward> awards) override {
        LevelActivities* owner = Owner(Current().params.type);
        if (!owner) co_return false;
        co_return co_await owner->ShowResult(won, std::move(awards));
    }

    void ShowTags(Node& column, Ym_ActFightDropEntryType popup, const LevelStart& start) override {
        column.GetOrAdd<Ym_ActFightDropContainer>()->Show(popup, start);
    }
    void ShowLeftIcons(Node& column, YmUIDialog& popup, const LevelStart& start) override {
        column.GetOrAdd<Ym_ActFightLeftIcon>()->Init(popup, start).Forget();
    }
    Task<> AddSideOffer(Node& into) override {
        Ref<Node> pages(&into);
        for (LevelActivities* event : Running()) {
            std::string key;
            Safely(AnEvent, [&] { key = event->SidePanel(Current()); });
            if (key.empty()) continue;
            Ref<Template> panel = co_await YmGameResManager::LoadPrefab(key);
            if (panel && pages) panel->Instantiate(pages.Get());
        }
    }
};

const AtGameStart activities([] { Service<LevelActivities>::Set(&Instances::Of<EntryActivities>()); });

} // namespace
