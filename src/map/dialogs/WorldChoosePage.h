#pragma once
#include "map/dialogs/WorldItem.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/lists/YmScrollPageView.h"

// The worlds side by side, to choose from. One that the player has earned is unlocked here.
class WorldChoosePage final : public BareDialog {
    DIALOG(WorldChoosePage, "Assets/Kitchen/GameMap/base/Prefabs/world_choose.prefab")
public:
    static Task<> Show();

    void Init(Node* node) override;
    void OnConfig() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnAnimationIn() override;
    void OnShowed() override;
    void OnClosed() override;

private:
    std::vector<Ref<WorldItem>> _items;
    Ref<WorldItem> _worldItemNeedUnlock;
    float _adjustPositionX = 0;                        // of the last world that is the player's
    std::weak_ptr<std::optional<TouchBlock>> m_Blocks; // all input, until the pager has arrived or the page closes

    Child<YmScrollPageView> m_PageView{this, "Bg/ScrollView"};
    Child<Node> m_Tiles{this, "Bg/ScrollView/Content"};
    Child<Animator> _animator{this, "Bg"};
    Tap m_OnClose{this, "Bg/btn_close", &WorldChoosePage::OnCloseBtnClicked};

    void UpdateView();
    void Unblock();
    glm::vec2 PagerAt(float x) const { return {-x, m_Tiles->GetRect().position.y}; }
    Task<> Unlock(Ref<WorldItem> tile);
    void OnWorldItemClicked(WorldItem& tile);
};
