#include "app/boot/SVersion.h"

#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "platform/phone/YmBaseSDKManager.h"

void SVersion::Start() {
    if (auto* text = GetNode()->Get<Text>()) text->SetText(YmBaseSDKManager::Instance().GetVersionName());
}
