#include "app/developer/GMNode.h"
#include "engine/frame/Time.h"
#include "engine/text/Text.h"
#include "foundation/core/YmDeviceUtil.h"
#include "platform/phone/YmBaseSDKManager.h"

namespace {

// Shows the server's time in the text of its node.
class GMDebugNetTime final : public SelfRemoving {
    COMPONENT(GMDebugNetTime)
public:
    void Update() override {
        tick -= Time::Delta();
        if (tick >= 0) return;
        tick = 0.5f;
        if (Text* text = GetNode()->Get<Text>())
            text->SetText(YmBaseSDKManager::NetworkTimeValid() ? YmBaseSDKManager::NetworkTime().Text("yyyy-MM-dd HH:mm:ss")
                                                               : "未同步到网络时间");
    }

private:
    float tick = 0;
};

// Shows which device this is, in the first text below it.
class GMTextDebugDeviceId final : public Component {
    COMPONENT(GMTextDebugDeviceId)
public:
    void Start() override {
        if (Text* text = GetNode()->FindIn<Text>()) text->SetText("ID:" + YmDeviceUtil::Instance().GetMacAddress());
    }
};

} // namespace
