#include "engine/scene/Node.h"
#include "foundation/tables/YmGameConfigManager.h"

namespace {

// The kit's <debug-view>: a page's place for a developer's tools.
class DebugView final : public Component {
    COMPONENT(DebugView)

    void Start() override { GetNode()->SetActive(YmGameConfigManager::Instance().CanShowDebugView()); }
};

} // namespace
