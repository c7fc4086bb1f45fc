#include "map/scenery/MapDepth.h"

void MapDepth::Awake() {
    for (auto& thing : GetNode()->Children()) {
        glm::vec3 place = thing->Position();
        thing->SetPosition(glm::vec3(place.x, place.y, place.y));
    }
}
