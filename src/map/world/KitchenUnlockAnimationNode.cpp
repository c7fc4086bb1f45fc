#include "map/world/KitchenUnlockAnimationNode.h"

#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static const AssetKey Key("Assets/Kitchen/UI_Pub/Prefab/KitchenUnlockAnimationNode.prefab");

Task<> KitchenUnlockAnimationNode::ShowAnimation() {
    Ref<Template> prefab = co_await YmGameResManager::LoadPrefab(Key);
    Ref<Node> node = prefab ? prefab->Instantiate(nullptr) : nullptr;
    auto* overlay = node ? node->Get<KitchenUnlockAnimationNode>() : nullptr;
    if (overlay && overlay->_animator && overlay->_animator->HasState("kitchen_unlock")) {
        overlay->StartRoutine(overlay->Fanfare());
        overlay->_animator->SetTrigger("Show");
        co_await overlay->_animator->End("kitchen_unlock");
    } else {
        Log::Error("资源加载失败=====>{}", Key.Text());
    }
    if (node) node->Destroy();
}

void KitchenUnlockAnimationNode::Awake() {
    Bind(*GetNode());
    YmInputController::AddEscapeListener(*this);
}

Task<> KitchenUnlockAnimationNode::Fanfare() {
    co_await Seconds(1);
    YmKitchenSoundsManager::Play("new_restaurant.wav");
}
