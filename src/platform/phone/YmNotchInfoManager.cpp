#include "platform/phone/YmNotchInfoManager.h"

#include "foundation/tables/YmGameConfigManager.h"

float YmNotchInfoManager::GetNotchHeight() {
    constexpr float iosInsetPerNotch = 1.5f; // its safe area keeps well clear of the notch
    auto& config = YmGameConfigManager::Instance();
    if (config.IsAndroidCN() || config.IsHarmony()) return m_Service.Call<float>("getNotchHeight");
    return config.IsIOS() ? Screen::Notch() / iosInsetPerNotch : Screen::Notch();
}
