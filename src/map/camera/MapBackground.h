#pragma once
#include "engine/draw/Drawable.h"

class YmCameraController;

// The scenery of a map. Its camera shows nothing beyond these pictures.
class MapBackground : public Component {
public:
    std::vector<Ref<Renderer>> m_Renderers; // else all that are active below its node

    void OnUpdateCameraBounds(Box& box) const;

    void Describe(Fields& f) override;
    void Awake() override;
    void Start() override;

protected:
    virtual YmCameraController* Controller() const = 0;
};

class SBackground final : public MapBackground { // of the world map
    COMPONENT(SBackground)
    YmCameraController* Controller() const override;
};

class ActBackground final : public MapBackground { // of an activity's
    COMPONENT(ActBackground)
    YmCameraController* Controller() const override;
};
