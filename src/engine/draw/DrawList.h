#pragma once
#include "engine/draw/Batches.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

#include <deque>

// What is to be seen at one moment, and the batches that it makes for one target.
class DrawList {
public:
    static DrawList& Shared(); // keeps its memory from frame to frame

    void Collect(const Node* only = nullptr); // the whole scene, or what lies below a node
    void Begin(glm::ivec2 size);              // a new target
    // What `view` brings onto `area`, both in pixels from the lower left corner.
    void Draw(const Affine& view, const Box& area, const Box& world, LayerMask layers, Colour background);
    void DrawCameras(float scale = 1);                                           // below 1: onto a smaller target
    std::vector<Painter::Stroke> Record(const Node& only, const Camera& camera); // what it would draw of that node
    Batches& Result() { return m_Batches; }

private:
    struct Item {
        std::uint64_t key; // sorting layer, order, depth
        int number;        // in the tree's order
        Drawable* drawable;
        const DrawScope* scope;
        bool operator<(const Item& other) const { return key != other.key ? key < other.key : number < other.number; }
    };
    std::vector<Item> m_Items;
    std::deque<DrawScope> m_Scopes;
    Batches m_Batches;
    Painter m_Painter;

    const DrawScope* Enter(const Node& node, const DrawScope* scope);
    void Add(const Node& node, const DrawScope* scope);
};
