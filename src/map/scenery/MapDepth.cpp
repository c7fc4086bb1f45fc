#include "engine/scene/Node.h"

namespace {

// Of the things that stand on its node, the lower ones are in front, in whatever order they are written.
class MapDepth final : public Component {
    COMPONENT(MapDepth)
public:
    void Awake() override {
        for (auto& thing : GetNode()->Children()) {
            glm::vec3 place = thing->Position();
            thing->SetPosition(glm::vec3(place.x, place.y, place.y));
        }
    }
};

} // namespace
