#include "activities/scenes/sorting/MapRendererEntity.h"

#include "engine/scene/Fields.h"

static void SetWorldZ(Node& node, float z) {
    if (float now = node.WorldPosition().z; now != z) node.SetWorldPosition(glm::vec3(glm::vec2(node.WorldPosition()), z));
}

void MapRendererLinkedEntity::Describe(Fields& f) { f("m_ZOffset", &m_ZOffset); }

void MapRendererEntity::Describe(Fields& f) {
    Ym2DSortEntity::Describe(f);
    f("m_LinkedEntityList", &m_LinkedEntityList);
}

void MapRendererEntity::SetDepth(float z) {
    SetWorldZ(*GetNode(), z);
    UpdateLinkedEntity();
}

void MapRendererEntity::UpdateLinkedEntity() {
    for (auto& linked : m_LinkedEntityList)
        if (linked) SetWorldZ(*linked->GetNode(), GetNode()->WorldPosition().z + linked->m_ZOffset);
}

void MapRendererEntityBackground::UpdateZ() { SetWorldZ(*GetNode(), BackgroundZLayer); }
