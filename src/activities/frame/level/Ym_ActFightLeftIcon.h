/*
 * Fills a column with the icons of events that the coming level concerns. Init clears it, chooses
 * and sorts the rows, and loads their prefabs one at a time, stopping at three icons. A newer Init
 * or the column's end makes a running one return after its load.
 */
#pragma once
#include "activities/frame/level/RowsAtLevel.h"
#include "activities/frame/level/Ym_Popup_LeftIcon.h"
#include "foundation/scene/YmGameObject.h"
#include "level/control/LevelStart.h"
#include "ui/dialogs/YmGameResManager.h"

// The column of icons on the popup before a level: three at most, by the rows' `pt`.
class Ym_ActFightLeftIcon final : public Component {
    COMPONENT(Ym_ActFightLeftIcon)
public:
    // The level start is taken by value because the coroutine still needs it after the loads, when
    // the caller's object may be gone.
    Task<> Init(YmUIDialog& popup, LevelStart start) { // in place of those it has
        const Ref<YmUIDialog> dialog(&popup);
        const int filling = ++m_Filling;
        YmGameObjectExtensions::RemoveChildren(*GetNode());
        auto hasIcon = [&](PopupDataConfig& row, LevelActivities& event) {
            // A pt of 0 or less hides the row; otherwise pt is also its sorting key.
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
            // A node without the component, or whose Init throws, is removed, so no half-filled
            // icon remains.
            if (!icon || !Safely(*icon, [&] { icon->Init(*dialog, *row, start); })) node->Destroy();
            if (GetNode()->ChildCount() == MostIcons) break;
        }
    }

private:
    static constexpr int MostIcons = 3;
    int m_Filling = 0; // a later call takes over

    static bool CheckActAvailable(const PopupDataConfig& row, LevelActivities& event, const Ym_FightLevelParams& level) {
        switch (row.pt11t_enum) {
        case Enum_PopupDataConfig_pt11t::主线关卡: return level.type == LevelType::MainLine;
        // Asks the row's own event, so a seasonal event doesn't show on a level that belongs to
        // another one.
        case Enum_PopupDataConfig_pt11t::季节活动关卡: return event.KindOf(level.type).has_value();
        case Enum_PopupDataConfig_pt11t::蓝色关卡: return level.isBlueLevel;
        case Enum_PopupDataConfig_pt11t::旗帜关卡: return level.isFlagLevel;
        default: return true;
        }
    }
};
