/*
 * Keeps at most one waiting sign, with its state shared by the static calls. Show notes the wish
 * and the text, then rewords the sign or starts a load; Load looks at both again when the template
 * is there. Remove withdraws the wish, so a load still running puts nothing on the screen.
 */
#include "ui/messages/OperationLoading.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/draw/Afterimage.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/words/YmLanguageManager.h"

constexpr float PatienceSeconds = 30;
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
    // During a load the text is only stored; Load picks up the latest at its end.
    if (state.instance) state.instance->SetMessage(state.message);
    else if (!state.loading) Load().Forget();
}

Task<> OperationLoading::Load() {
    auto& state = Instances::Of<State>();
    // Set before the wait, so a second Show doesn't start a second load.
    state.loading = true;
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(prefabKey);
    state.loading = false;
    if (!prefab) Log::Error("资源加载失败=====>{}", prefabKey.Text());
    // Remove may have come meanwhile. With Show, Remove, Show during one load, that load serves
    // the last Show.
    if (!prefab || !state.wanted) co_return;
    Node* node = prefab->Instantiate(YmUIRootObject::Instance().GetNode());
    state.instance = Ref<OperationLoading>(node->GetOrAdd<OperationLoading>());
    state.instance->Bind(*node);
    state.instance->SetMessage(state.message);
}

void OperationLoading::Remove() {
    auto& state = Instances::Of<State>();
    state.wanted = false;
    // Taken out of the state first, so a later Show loads a new sign rather than rewording this
    // one.
    Ref<OperationLoading> shown = std::exchange(state.instance, nullptr);
    if (!shown) return;
    // Before Destroy, as it needs the node.
    Afterimage::Leave(*shown->GetNode(), Afterimage::Way::Fades);
    shown->GetNode()->Destroy();
}

Subscription OperationLoading::ShowPatiently(int textId, std::function<void()> tooLate) {
    Show(textId);
    auto wait = [tooLate = std::move(tooLate)]() -> Task<> {
        // The time is taken off after each wait for a frame: at 60 frames a second about 1800
        // rounds use up the 30 seconds. Paused frames take off nothing.
        for (float left = PatienceSeconds; left > 0; left -= Lifecycle::Paused() ? 0 : Time::UnscaledDelta()) co_await NextFrame();
        Remove();
        Frame::AtEnd(tooLate); // it may end the subscription
    };
    return Subscription([waits = Routine(Go(wait))]() mutable {
        // After the time has run out the sign is gone already; another Remove could hit one that
        // somebody else has raised since.
        if (!waits.Running()) return;
        waits.Stop();
        Remove();
    });
}

void OperationLoading::SetMessage(const std::string& message) {
    _messageContent->SetActive(!message.empty());
    _messageText->SetText(message);
}
