#include "activities/candyworkshop/CDFRewardTipView.h"

#include "engine/layout/Canvas.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "map/camera/YmCameraController.h"
#include "ui/dialogs/YmGameResManager.h"

static const AssetKey bubble("Assets/Kitchen/Act_CDF/map/Prefab/CDF_bubble.prefab");
static constexpr float Stays = 5; // seconds

Task<> CDFRewardTipView::ShowTips(Ref<Node> below) {
    const Ref<Template> made = co_await YmGameResManager::LoadPrefab(bubble);
    if (!made || !below) co_return;
    RemoveTips();
    ScrollView::Reveal(*below);
    Node* tip = made->Instantiate(below->FindUp<Canvas>()->GetNode()); // where no list cuts it off
    tip->SetWorldPosition(below->ToWorld({0, -below->Size().y / 2}));
    tip->Destroy(Stays);
    for (auto* camera : Scene::FindAll<YmCameraController>()) camera->TouchDownCallback = RemoveTips;
}

void CDFRewardTipView::RemoveTips() {
    if (auto* tip = Scene::Find<CDFRewardTipView>(Search::All)) tip->GetNode()->Destroy();
}
