/*
 * Raises short messages, each on its own copy of a template, and destroys the copy after its
 * animation. Both classes take the same path: Show awaits Raise, which loads, instantiates and
 * binds, then fills in the words and awaits Leave. The public calls don't wait for the task, so a
 * caller learns nothing of a failed load; it is only logged.
 */
#include "ui/messages/FloatTips.h"

#include "engine/core/Log.h"
#include "engine/layout/Canvas.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

const AssetKey brightTips("Assets/Kitchen/UI_Pub/Prefab/float_tips.prefab"),
    darkTips("Assets/Kitchen/UI_Pub/Prefab/float_tips_black.prefab");

// Gives null when the template can't be loaded. The key is held by reference across the wait, so
// it must outlive it, as the two constants above do.
template <class Tips>
Task<Tips*> Raise(const AssetKey& key, int sortOrder) {
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(key);
    if (!prefab) {
        Log::Error("资源加载失败=====>{}", key.Text());
        co_return nullptr;
    }
    Node* node = prefab->Instantiate(YmUIRootObject::Instance().GetNode());
    // A sorting order of 0 leaves the canvas alone; negative ones are set.
    if (auto* canvas = node->Get<Canvas>(); canvas && sortOrder) canvas->m_SortingOrder = sortOrder;
    auto* tips = node->GetOrAdd<Tips>();
    // Must come before the caller uses the children, which are found by their paths.
    tips->Bind(*node);
    YmKitchenSoundsManager::Play(Sound::Notice);
    co_return tips;
}

// Its node goes with the end of its animation.
Task<> Leave(Ref<Node> node, const char* state) {
    // The node came in as a Ref by value, so this task holds it through the wait.
    auto* animator = node->GetOrAdd<Animator>();
    if (!animator->HasState(state)) Log::Error("{}: its animator has no state {}", node->Name(), state);
    co_await YmAnimatorExt::ThenAsyncCompleted(*animator, state);
    node->Destroy();
}

} // namespace

void FloatTips::ShowTips(std::string msg, bool showParticle, int sortOrder) { Show(std::move(msg), "", showParticle, sortOrder).Forget(); }
void FloatTips::ShowIconTips(std::string msg, std::string iconPath, bool showParticle) {
    Show(std::move(msg), std::move(iconPath), showParticle, 0).Forget();
}

// The strings are taken by value because the task outlives the call that started it.
Task<> FloatTips::Show(std::string msg, std::string iconPath, bool showParticle, int sortOrder) {
    Ref<Picture> icon;
    if (!iconPath.empty()) {
        // The picture is loaded before the tip is raised, so the tip never stands there without
        // it; if it fails, no tip comes at all.
        icon = co_await YmAsyncLoader::LoadAssetAsync<Picture>(iconPath);
        if (!icon) {
            Log::Error("资源加载失败=====>{} ({})", brightTips.Text(), iconPath);
            co_return;
        }
    }
    FloatTips* tips = co_await Raise<FloatTips>(brightTips, sortOrder);
    if (!tips) co_return;
    if (!msg.empty()) tips->_msgText->SetText(msg);
    tips->_icon->GetNode()->SetActive(bool(icon));
    if (icon) {
        tips->_icon->SetPicture(icon.Get());
        // Only after SetPicture, since the size is the picture's.
        tips->_icon->SetNativeSize();
    }
    tips->_particle->SetActive(showParticle);
    co_await Leave(Ref<Node>(tips->GetNode()), "tips_in");
}

Task<> FloatTipsBlack::Show(std::string msg, int sortOrder) {
    FloatTipsBlack* tips = co_await Raise<FloatTipsBlack>(darkTips, sortOrder);
    if (!tips) co_return;
    if (!msg.empty()) tips->_msgText->SetText(msg);
    co_await Leave(Ref<Node>(tips->GetNode()), "tips_in_lose");
}
