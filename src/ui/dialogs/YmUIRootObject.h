#pragma once
#include "engine/scene/Component.h"

class Camera;

// The ground of the interface, one for the whole run: its camera, which shows the layer UI over every scene; the place of
// the dialogs, the dark ground below the top one, and what blocks touches while one loads.
class YmUIRootObject final : public Component {
    COMPONENT(YmUIRootObject)
public:
    static YmUIRootObject& Instance(); // made when first asked for
    Camera& GetCamera() const;

    void Describe(Fields& f) override;
    void Awake() override;
    void Update() override;

private:
    Ref<Node> m_UICamera, m_DialogParentObj, m_DialogMaskObj, m_DialogLoadingObj;
};
