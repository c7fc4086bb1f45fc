#include "economy/ads/YmDebugInterstitial.h"

#include "engine/scene/Scene.h"

static const AssetKey prefabKey("Assets/Kitchen/CookRes/UI/Prefab/GM/YmDebugInterstitial.prefab");

Task<bool> YmDebugInterstitial::Show(Done adShowAction, Done adCloseAction) {
    if (Scene::Find<YmDebugInterstitial>()) co_return true;
    Ref<YmDebugInterstitial> ad = co_await Open<YmDebugInterstitial>(prefabKey);
    if (!ad) {
        Log::Error("资源加载失败=====>{}", prefabKey.Text());
        co_return false;
    }
    ad->adShowCallback = std::move(adShowAction);
    ad->adCloseCallback = std::move(adCloseAction);
    co_return true;
}

void YmDebugInterstitial::Start() {
    if (adShowCallback) adShowCallback();
}

void YmDebugInterstitial::OnCloseBtnClicked() {
    Done closed = std::exchange(adCloseCallback, nullptr);
    Close();
    if (closed) closed();
}
