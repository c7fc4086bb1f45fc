#include "ui/messages/OperationLoading.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/scene/Template.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/words/YmLanguageManager.h"

static const AssetKey prefabKey("Assets/Kitchen/UI_Pub/Prefab/operation_loading.prefab");

struct OperationLoading::State {
    bool wanted = false, loading = false;
    std::string message;
    Ref<OperationLoading> instance;
};

void OperationLoading::Show(int textId) { Show(textId < 1 ? std::string() : YmLanguageManager::Instance().GetLanString(textId)); }

void OperationLoading::Show(std::string message) {
    auto& state = Instances::Of<State>();
    state.wanted = true;
    state.message = std::move(message);
    if (state.instance) state.instance->SetMessage(state.message);
    else if (!state.loading) Load().Forget();
}

Task<> OperationLoading::Load() {
    auto& state = Instances::Of<State>();
    state.loading = true;
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(prefabKey);
    state.loading = false;
    if (!prefab) Log::Error("资源加载失败=====>{}", prefabKey.Text());
    if (!prefab || !state.wanted) co_return;
    Node* node = prefab->Instantiate(YmUIRootObject::Instance().GetNode());
    state.instance = Ref<OperationLoading>(node->GetOrAdd<OperationLoading>());
    state.instance->Bind(*node);
    state.instance->SetMessage(state.message);
}

void OperationLoading::Remove() {
    auto& state = Instances::Of<State>();
    state.wanted = false;
    if (auto shown = std::exchange(state.instance, nullptr)) shown->GetNode()->Destroy();
}

void OperationLoading::SetMessage(const std::string& message) {
    _messageContent->SetActive(!message.empty());
    _messageText->SetText(message);
}
