#pragma once
#include "engine/draw/Camera.h"
#include "level/control/Ym_FightGuideNewFood.h"
#include "level/display/Ym_FightDeviceTip.h"
#include "level/display/Ym_FightItemRetryItem.h"
#include "level/display/Ym_FightRightItemGroup.h"
#include "level/display/Ym_FightStory.h"
#include "level/display/Ym_FightTargetBar.h"
#include "level/display/Ym_FightTopItemBufBar.h"
#include "level/display/Ym_FightTopTargetBar.h"
#include "level/rules/LevelStage.h"
#include "ui/touch/YmInputController.h"

class Ym_FightLvMono;

// The root of a level's scene: steps the level in whole ticks, and holds its kitchen and its display.
class Ym_FightMono final : public Component, public Bound, public YmEscapeListener, public LevelStage {
    COMPONENT(Ym_FightMono)
public:
    Ref<Ym_FightLvMono> m_FightLvMono;
    Child<Ym_FightTopTargetBar> m_TopTargetBar{this, "fight_ui/topbar"};
    Child<Ym_FightTopItemBufBar> m_TopItemBufBar{this, "fight_ui/UseItemGroup"};
    Child<Ym_FightRightItemGroup> m_ItemList{this, "fight_ui/props_line"};
    Child<Ym_FightItemRetryItem> m_UseItemAni{this, "fight_ui/UICanvasUseItemTip"};
    Child<Ym_FightDeviceTip> m_DeviceTipClick{this, "fight_ui/DeviceTipClick"};
    Child<Ym_FightGuideNewFood> m_guide_food{this, "fight_ui/guide_food"};
    Child<Ym_FightStory> m_Story{this, "Story"};
    Child<Node> m_FlyAniContainer{this, "fight_ui/FlyAniContainer"}, m_BtnPause{this, "fight_ui/btn_pause/ani/btn_pause"};
    Child<Node> PrefabOrderItem{this, "Prefab/orderItem"}, m_Eff_Win{this, "ParticleCanvas/eff_win"};

    Task<bool> Init(Ym_FightDataManager& level);        // while its node is still inactive
    void Open();                                        // the scene shows
    void StartFight();                                  // the level runs
    void ClearScene() { m_BtnPause->SetActive(false); } // it is about to go
    void ShowComboEffect(const Ym_FightOrder& order, int combo);

    // ---- for the rules
    Ym_MonoCustomer* MakeCustomer(Ym_Customer& customer) override;
    Ym_MonoFood* MakeFood(int foodId, Node& storage, std::vector<int>& sides) override;
    Ym_FightOrder* GetOrderByPositionId(int position) const override;
    void ShowCredit(const Node& from, int value) override { m_TopTargetBar->AddFlyTarget(from, value); }
    void ShowCount(YmEnum_ActCollectType type, int count, const Node* icon) override {
        m_TopTargetBar->m_TopActBar->ShowCount(type, count, icon);
    }
    void ShowGift(const Node& item, Ym_FightOrder& order, float seconds) override;
    void ShowContinue(int item) override { m_UseItemAni->OnShowItemTip(item); }

    // Shared looks are the children of "Customers", "Progressbars" and "Effects", and go by their names.
    Node* Resource(std::string_view list, std::string_view name) const;
    Node* PlayEffectOnce(std::string_view name, Node& parent, float seconds) override;
    void PlayEffectOnceAndFollow(std::string_view name, Node& target, float seconds);

    void Update() override;
    void LateUpdate() override;
    void Awake() override;
    bool OnEscapePressed() override; // pauses, like losing the focus or getting it back
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override;

private:
    std::array<Ref<Ym_FightOrder>, 4> m_Orders;
    float m_Time = 0; // not yet stepped
    Child<Camera> m_Camera{this, "Camera"};
    Child<Node> m_CustomerRoot{this, "KitchenCustomerManager"}, m_ItemBufAni{this, "fight_ui/UseItemShowAni"};
    Child<Node> m_ContainerCombo{this, "fight_ui/ContainerCombo"}, m_ComboPrefab{this, "Prefab/combo"},
        m_BtnPauseRoot{this, "fight_ui/btn_pause"};
    Tap m_OnPause{this, "fight_ui/btn_pause/ani/btn_pause", &Ym_FightMono::OnBtn_Pause};

    Ym_FightTargetBar& Banner() const; // it goes for good when the level begins
    void OnBtn_Pause();
    Task<> InitDisplay(Ym_FightDataManager& level);
    void InitDevice(Ym_FightDataManager& level);
    void InitDataBeforeFightStart(Ym_FightDataManager& level);
};
