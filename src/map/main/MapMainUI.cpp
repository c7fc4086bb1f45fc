#include "map/main/MapMainUI.h"

#include "app/bag/Knapsack.h"
#include "app/services/ProfilePages.h"
#include "app/settings/UIPopup_Setting.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupManager.h"
#include "economy/services/Store.h"
#include "engine/scene/Scene.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/world/GameMapScene.h"
#include "ui/touch/YmUITouchMask.h"

static constexpr AnimatorId ShowUI = "ShowUI", TipNewTask = "TipNewTask", TipStartLevel = "TipStartLevel";

MapMainUI* MapMainUI::Instance() { return Scene::Find<MapMainUI>(); }
GameMapScene& MapMainUI::CurrentGameMapScene() { return *GameMapScene::Instance(); }

void MapMainUI::Awake() {
    Bind(*GetNode());
    _rootAniamtor = Ref<Animator>(GetNode()->Get<Animator>());
    GetNode()->GetOrAdd<YmUITouchMask>()->SetTouchDownCallBack([this] { OnInputMask(); });
    Own(PopupManager::Instance().OnNewDay.Add([this] { RunAgain(); }));
}

void MapMainUI::OnEnable() {
    m_Avatar->SetActive(Service<ProfilePages>::Get());
    m_Shop->SetActive(Service<Store>::Get());
}

// ---------------------------------------------------------------- in and out

Task<> MapMainUI::ShowMainUI() {
    ShowPanels(true);
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::ALL);
    if (!_rootAniamtor || _rootAniamtor->GetBool(ShowUI)) co_return;
    _rootAniamtor->SetBool(ShowUI, true);
    co_await _rootAniamtor->End("main_ui_in");
}

void MapMainUI::HideMainUI() {
    if (_rootAniamtor)
        for (AnimatorId flag : {ShowUI, TipNewTask, TipStartLevel}) _rootAniamtor->SetBool(flag, false);
    ShowPanels(false);
}

void MapMainUI::ShowPanels(bool shown) {
    for (FloatPanel* panel : {_leftFloatPanel.Get(), _rightFloatPanel.Get(), _bottomFloatPanel.Get(), _topFloatPanel.Get()})
        if (panel) shown ? panel->Show() : panel->Hide();
}

// ---------------------------------------------------------------- buttons

void MapMainUI::OnBtnAvatar() {
    if (auto* profile = Service<ProfilePages>::Get()) profile->ShowAvatars();
}

void MapMainUI::OnBtnShop() {
    if (auto* store = Service<Store>::Get()) store->OpenShop();
}

void MapMainUI::OnBtnMap() {
    CurrentGameMapScene().AfterFinalStageGift([] { WorldChoosePage::Show().Forget(); });
}

void MapMainUI::OnSettingClicked() { UIPopup_Setting::Show().Forget(); }
void MapMainUI::OnKnapsackClicked() { Knapsack::Show().Forget(); }
