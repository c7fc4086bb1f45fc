#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"

// Marks an image that takes part in a sweep of light, and draws it: a bright slanted band over the image's own shape.
// Its place is the "_Progress" of the image's material, from 1 at the left to 0 at the right; 2 shows none.
class LightNode final : public Drawable {
    COMPONENT(LightNode)
public:
    void Draw(Painter& painter) override;
};

// Lets a light run over the images below it, one after another, then rests for a random while.
class LightControl final : public Component {
    COMPONENT(LightControl)
public:
    Ref<Material> LightMat; // none: a plain one
    float Interval = 3;     // the longest pause

    void StartLighting();

    void Describe(Fields& f) override;
    void Start() override;
    void Update() override;

private:
    float Interval_inner = 0; // the pause that was drawn
    float m_durtionTemp = 0, m_intervalTemp = 0;
    int m_index = 0;
    std::vector<Ref<Material>> LightMats;
};
