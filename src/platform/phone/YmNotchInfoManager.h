#pragma once
#include "foundation/core/YmSingleton.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/PhoneClass.h"
#include "ui/widgets/OffsetNode.h"

// How far the screen's notch reaches in, as the phone of this store channel tells it.
class YmNotchInfoManager final : public SingleTon<YmNotchInfoManager>, public NotchHeight {
public:
    float GetNotchHeight() override {
        constexpr float iosInsetPerNotch = 1.5f; // its safe area keeps well clear of the notch
        auto& config = YmGameConfigManager::Instance();
        if (config.IsAndroidCN() || config.IsHarmony()) return m_Service.Call<float>("getNotchHeight");
        return config.IsIOS() ? Screen::Notch() / iosInsetPerNotch : Screen::Notch();
    }

private:
    PhoneClass m_Service{LocalPhone::NotchClass};

    void Init() override { Service<NotchHeight>::Set(this); }
};
