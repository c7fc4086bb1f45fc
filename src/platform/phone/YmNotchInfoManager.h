#pragma once
#include "foundation/core/YmSingleton.h"
#include "platform/phone/PhoneClass.h"
#include "ui/widgets/OffsetNode.h"

// How far the screen's notch reaches in, as the phone of this store channel tells it.
class YmNotchInfoManager final : public SingleTon<YmNotchInfoManager>, public NotchHeight {
public:
    float GetNotchHeight() override;

private:
    PhoneClass m_Service{LocalPhone::NotchClass};

    void Init() override { Service<NotchHeight>::Set(this); }
};
