#include "app/developer/GMReadouts.h"

#include "engine/frame/Time.h"
#include "engine/text/Text.h"
#include "foundation/core/YmDeviceUtil.h"
#include "platform/phone/YmBaseSDKManager.h"

void GMDebugNetTime::Update() {
    tick -= Time::Delta();
    if (tick >= 0) return;
    tick = 0.5f;
    if (Text* text = GetNode()->Get<Text>())
        text->SetText(YmBaseSDKManager::NetworkTimeValid() ? YmBaseSDKManager::NetworkTime().Text("yyyy-MM-dd HH:mm:ss")
                                                           : "未同步到网络时间");
}

void GMTextDebugDeviceId::Start() {
    if (Text* text = GetNode()->FindIn<Text>()) text->SetText("ID:" + YmDeviceUtil::Instance().GetMacAddress());
}
