/*
 * Fills a column with event tags for one popup of a blue level. Show clears the column and picks
 * the rows, then Fill loads and prepares their prefabs one after another, keeps them hidden, and
 * lets them swing down together. Loading takes time and Show may be called again meanwhile, so a
 * fill carries its number and gives up once m_Filling has moved on.
 */
#pragma once
#include "activities/frame/level/RowsAtLevel.h"
#include "activities/frame/level/Ym_ActFightDrop.h"
#include "engine/motion/Animator.h"
#include "foundation/scene/YmGameObject.h"
#include "level/control/LevelStart.h"
#include "ui/dialogs/YmGameResManager.h"

// The column of tags beside a popup of the blue level: two at most, by the rows' `pw`.
class Ym_ActFightDropContainer final : public Component {
    COMPONENT(Ym_ActFightDropContainer)
public:
    void Show(Ym_ActFightDropEntryType entryType, const LevelStart& start) { // in place of those it has
        using enum Ym_ActFightDropEntryType;
        // Raised before the early return below, so a fill still loading for an earlier call also
        // stops when the new level isn't blue.
        ++m_Filling;
        YmGameObjectExtensions::RemoveChildren(*GetNode());
        if (!start.params.isBlueLevel) return;
        auto hasTag = [&](PopupDataConfig& row, LevelActivities& event) {
            bool here = entryType == PopLevel ? row.ShowPopup_level() : entryType == Win ? row.ShowDialogWin() : row.ShowDialogLose();
            // pn names the prefab; one of a single character or none counts as no tag.
            return here && row.pn.size() > 1 && event.HasTag(entryType, start);
        };
        Fill(entryType, RowsAtLevel(&PopupColumns::pw, hasTag)).Forget();
    }

private:
    static constexpr std::size_t MostTags = 2;
    static constexpr float SwingSeconds = 0.6f, ToTheCeiling = 600;
    int m_Filling = 0; // a later call takes over

    Task<> Fill(Ym_ActFightDropEntryType entryType, std::vector<PopupDataConfig*> rows) {
        // Holds the number this fill began with. If it began as 3 and another Show makes m_Filling
        // 4, it is stale. This has to be asked after each load or preparation, before the column
        // is touched again.
        auto stale = [this, filling = m_Filling] { return !Alive() || filling != m_Filling; };
        std::vector<Ref<Ym_ActFightDrop>> tags;
        for (PopupDataConfig* row : rows) {
            // Counts finished tags, not rows tried, so a row whose prefab or preparation fails
            // leaves its place to the next.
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
        // OnShow waits for the swing to end, and a tag may have been destroyed in that time, so
        // each is tested first.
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
            // Writes the time once before the tag is seen, because Update does nothing until
            // OnShow.
            if (tag) tag->OnUpdate(0);
            co_return tag;
        } catch (const std::exception&) { LogCurrentException(row.resourceName); }
        // Reached after an exception; on null, Fill destroys the node and goes on with the next
        // row.
        co_return nullptr;
    }
};
