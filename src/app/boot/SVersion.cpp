#include "engine/scene/Component.h"
#include "engine/scene/Node.h"
#include "engine/text/Text.h"
#include "platform/phone/YmBaseSDKManager.h"

namespace {

// Writes the game's version into the text of its node.
class SVersion final : public Component {
    COMPONENT(SVersion)
public:
    void Start() override {
        if (auto* text = GetNode()->Get<Text>()) text->SetText(YmBaseSDKManager::Instance().GetVersionName());
    }
};

} // namespace
