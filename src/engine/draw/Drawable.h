#pragma once
#include "engine/core/Enum.h"
#include "engine/draw/Clip.h"
#include "engine/pictures/Colour.h"
#include "engine/scene/Component.h"
#include "engine/scene/Rect.h"

class Painter;

#define SORTING_LAYERS(X) X(Scene, 0) X(Default, 1) X(UI, 2)
NAMED_ENUM(SortingLayer, SORTING_LAYERS)

// Within a camera: sorting layer, order, depth (smaller is nearer, and drawn later), then the tree's order.
struct DrawOrder {
    SortingLayer layer = SortingLayer::Default;
    int order = 0;
    float depth = 0;
};

// What holds for all that is drawn below a node.
struct DrawScope {
    DrawOrder order; // for those who don't bring their own: a canvas draws as one, in tree order
    float alpha = 1;
    Colour tint;                // darkens or colours, as a pressed button does
    const Clip* clip = nullptr; // none: all is seen
};

// A component that changes the scope for its node and all below it: canvases, groups, masks.
//     void Enter(DrawScope& scope) override { scope.alpha *= m_Alpha; }
class ScopeChanger {
public:
    virtual ~ScopeChanger() = default;
    virtual void Enter(DrawScope& scope) = 0; // asked once a frame, from the top down; a clip must live until the next one
    static const Clip* Narrow(const DrawScope& scope, Clip& own); // cuts `own` by the one above and gives it
};

// A component that draws itself. The interface's images and texts derive from it, and everything in the world.
class Drawable : public Component {
public:
    virtual void Draw(Painter& painter) = 0;
    virtual DrawOrder OrderIn(const DrawScope& scope) const { return scope.order; }
    virtual bool Seen(const Box&) const { return true; } // false: it lies outside this part of the world and needn't draw
};

// Something in the world: it has an order and a box of its own.
class Renderer : public Drawable {
public:
    SortingLayer m_SortingLayer = SortingLayer::Default;
    int m_SortingOrder = 0;

    virtual Box Area() const = 0; // in its node's space, also while it is inactive
    Box WorldBox() const;
    DrawOrder OrderIn(const DrawScope&) const override;
    bool Seen(const Box& view) const override { return WorldBox().Touches(view); }
    void Describe(Fields& f) override; // "sortingLayer", "order"
};
