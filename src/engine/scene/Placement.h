#pragma once
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// What a template can say of a node itself: <node name="lid" at="0 40" scale="-1 1" size="80 30" anchor="top right"/>
struct Placement {
    struct Point { // "3 4", "3 4 5"
        glm::vec3 value{0};
        static std::optional<Point> Parse(std::string_view text);
        std::string Text() const;
    };
    struct Scale { // "2", "-1 1"
        glm::vec3 value{1};
        static std::optional<Scale> Parse(std::string_view text);
        std::string Text() const;
    };
    struct Anchors { // "top right", "wide bottom", "fill", or numbers: a point, or the lower left and the upper right one
        glm::vec2 min{0.5f}, max{0.5f};
        static std::optional<Anchors> Parse(std::string_view text);
        std::string Text() const;
    };
    struct Seen { // a layer's name
        Layer value = Layer::Default;
        static std::optional<Seen> Parse(std::string_view text);
        std::string Text() const;
    };

    std::string name;
    Point at;
    Scale scale;
    float angle = 0;
    bool active = true;
    Seen layer;

    // ---- with any of these the node has a rectangle
    glm::vec2 size{0};
    Anchors anchor, pivot;
    glm::vec4 stretch{0}; // fills its parent but for these margins: left, top, right, bottom

    void Describe(Fields& f);
    void Apply(Node& node, bool hasRect, bool stretches) const; // all but name and active
};
