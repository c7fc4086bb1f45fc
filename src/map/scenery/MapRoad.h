#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Mesh.h"

// A band that winds smoothly through its points. Its picture is a piece of it, and repeats along its length.
//     <MapRoad picture="Assets/…/path.png" points="0,0 1.5,0.4 3,0"/>
class MapRoad final : public Renderer {
    COMPONENT(MapRoad)
public:
    Ref<Picture> m_Picture;
    std::vector<float> m_Points; // x and y of each

    float Length() const { return Line().back().distance; }
    glm::vec2 PlaceAt(float distance) const; // from its beginning

    Box Area() const override;
    void Draw(Painter& painter) override;
    void Describe(Fields& f) override;

private:
    struct Step {
        glm::vec2 place;
        float distance;
    };
    mutable std::vector<Step> m_Line;
    Mesh m_Band;

    const std::vector<Step>& Line() const; // the curve in short straight steps
    float HalfWidth() const;
    void BuildBand();
};
