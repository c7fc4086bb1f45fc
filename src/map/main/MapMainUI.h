#pragma once
#include "economy/icons/FloatPanel.h"
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/Turn.h"

class GameMapScene;

// The buttons over the map, and the main process: what the player is shown, one thing after another, each time the map appears.
class MapMainUI final : public Component, public Bound {
    COMPONENT(MapMainUI)
public:
    static MapMainUI* Instance(); // none while no map is on the screen
    Node* CanvasContainer() const { return GetNode()->Parent(); }
    static GameMapScene& CurrentGameMapScene();

    // For pages that cover the map.
    Task<> ShowMainUI();
    void HideMainUI();

    // ---- the main process (MapMainUI_MainProcess.cpp)
    static void PlaceCamera();            // while the loading screen still hides the jump
    void ShowMainUIAndCheckMainProcess(); // once it is gone. Leaving the map ends a run, and so does a new one
    void RunAgain();                      // as soon as nothing is open on the map: something may have begun or ended
    bool MainProcessRuns() const { return m_MainProcess.Running(); }

    void Awake() override;
    void OnEnable() override;

private:
    Ref<Animator> _rootAniamtor; // may be absent
    Routine m_MainProcess, m_Again;

    Child<FloatPanel> _leftFloatPanel{this, "content/menu/float_panel_left"}, _rightFloatPanel{this, "content/menu/float_panel_right"};
    Child<FloatPanel> _topFloatPanel{this, "content/menu/float_panel_top"}, _bottomFloatPanel{this, "content/menu/float_panel_bottom"};
    Child<Node> m_Avatar{this, "content/Avatar"}, m_Shop{this, "content/btn_shop"};
    Tap m_OnAvatar{this, "content/Avatar", &MapMainUI::OnBtnAvatar};
    Tap m_OnShop{this, "content/btn_shop", &MapMainUI::OnBtnShop};
    Tap m_OnMap{this, "content/btn_map", &MapMainUI::OnBtnMap};
    Tap m_OnSetting{this, "content/btn_setting", &MapMainUI::OnSettingClicked};
    Tap m_OnKnapsack{this, "content/btn_knapsack", &MapMainUI::OnKnapsackClicked};

    void ShowPanels(bool shown);
    void OnBtnAvatar();
    void OnBtnShop();
    void OnBtnMap();
    void OnSettingClicked();
    void OnKnapsackClicked();
    void OnInputMask() {}

    Task<> AwaitCalm();
    Task<> MainProcess(bool arrives);
    Task<> CheckKeyAndActivityAnimation();
    Task<> CheckThewAnimation();
    Task<> CheckDailyTaskTips();
    Task<bool> CheckMapGuide();
    Task<bool> CheckFloatItemGuide();
    static Task<> OnPopupActionComplete(Turn turn);
    Task<> OnMainProcessComplete();
    static void CheckRestore();
};
