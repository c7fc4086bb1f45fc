#include "economy/ads/YmDebugInterstitial.h"

#include "engine/scene/Scene.h"

static const AssetKey prefabKey("Assets/Kitchen/CookRes/UI/Prefab/GM/YmDebugInterstitial.prefab");

Task<Ref<YmDebugInterstitial>> YmDebugInterstitial::Show() {
    if (auto* open = Scene::Find<YmDebugInterstitial>()) co_return open;
    Ref<YmDebugInterstitial> ad = co_await Open<YmDebugInterstitial>(prefabKey);
    if (!ad) Log::Error("资源加载失败=====>{}", prefabKey.Text());
    co_return ad;
}
