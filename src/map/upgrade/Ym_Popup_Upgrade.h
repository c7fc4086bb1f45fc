#pragma once
#include "economy/booking/Reward.h"
#include "map/upgrade/UpgradeDetail.h"
#include "map/upgrade/Ym_Popup_UpgradeItem.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/lists/YmScrollView.h"

class Ym_Popup_Upgrade;

// The tutorials that begin on this popup. They register themselves as Service<UpgradeLessons>; without them none is due.
class UpgradeLessons {
public:
    virtual ~UpgradeLessons() = default;
    virtual bool OnCheck(int step, int worldId, int kitchenId, int level, Ym_Popup_Upgrade& popup) = 0; // true: it has begun
};

enum class Enum_UpgradeShowFrom { 主界面 = 0, 关卡内 = 1 }; // the map, a level's popup

// Where the coins of a world make a kitchen's devices and foods better.
class Ym_Popup_Upgrade final : public YmUIDialog {
    DIALOG(Ym_Popup_Upgrade, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_upgrade.prefab")
public:
    struct Source { // for analytics
        Enum_UpgradeShowFrom from = Enum_UpgradeShowFrom::关卡内;
        int world = 0, kitchen = 0, level = 0, star = 0;
    };

    static Task<Ref<Ym_Popup_Upgrade>> Show(int worldId, int kitchenId, LevelType levelType, bool inFight);
    static Task<> ShowFromMap(int worldId, int kitchenId);
    void SetZRAParam(const Source& source) { m_Source = source; }

    void OnBtn_Upgrade();
    void OnBtn_Close() { OnClose(); }
    void ReCountItemData();
    std::pair<int, int> Kitchen() const { return {m_WorldId, m_KitchenId}; }

    // ---- for tutorials
    Child<UpgradeDetail> m_Detail{this, "Bg/detail"};
    Child<Node> m_UpgradeBtnCost{this, "Bg/detail/content/btn/btn_cost"};
    Ym_Popup_UpgradeItem* GetUpgradeItemById(int upgradeId) const;
    void ScrollTo(const Ym_Popup_UpgradeItem& item);
    void OnUpgradeGuide(); // takes the coins that there are

    void OnConfig() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;
    void OnClosed() override;

private:
    using Item = Ym_Popup_UpgradeItem;

    int m_WorldId = 0, m_KitchenId = 0;
    LevelType levelType{};
    bool m_InFight = false;
    Source m_Source;

    std::optional<KitchenUpgrades> m_Upgrades;
    Ref<Ym_PopSprites> m_PopSprites;
    std::vector<Ref<Item>> m_OrderItemList;
    Ref<YmObjectPool> m_OrderItemPool;
    Ref<Item> m_CurrentSelectUpgradeItem;
    bool m_DoUpgradeAction = false; // since it was opened
    int m_Celebrations = 0;         // while one runs the old price shows, and the button rests

    Child<YmUILangText> m_KitchenNameText{this, "Bg/title/txt"};
    Child<YmScrollView> m_OrderItemScrollView{this, "Bg/OrderView"};
    Child<Node> m_OrderItem{this, "Prefab/OrderItem"}, m_UpgradeItemParticle{this, "Prefab/eff_halostar"};
    Child<Node> m_GMObject{this, "GM", MayMiss};
    Tap m_OnClose{this, "Bg/btn_return", &Ym_Popup_Upgrade::OnBtn_Close};
    Tap m_OnUpgrade{this, "Bg/detail/content/btn/btn_cost", &Ym_Popup_Upgrade::OnBtn_Upgrade};

    void OnSelectOrderItem(Item& item);
    void UpdateRecommend();
    std::optional<int> SelectedCost() const;
    void Upgrade(Item& item, Price price);
    void Report(const Price& paid) const;
    Task<> Celebrate(Ref<Item> item);
};
