#pragma once
#include "engine/scene/Component.h"

// Brings dialogs into a scene: where they lie, the dark ground below the top one, and what blocks touches while one loads.
// The kit's part <ui-root/> has all of it.
class YmUIRootObject final : public Component {
    COMPONENT(YmUIRootObject)
public:
    void Describe(Fields& f) override;
    void Awake() override;
    void Update() override;

private:
    Ref<Node> m_DialogParentObj, m_DialogMaskObj, m_DialogLoadingObj;
};
