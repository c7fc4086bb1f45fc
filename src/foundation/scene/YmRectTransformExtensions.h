#pragma once
#include "engine/layout/Image.h"
#include "engine/scene/Node.h"

// Single numbers of a node's layout rectangle. The corner offsets count from the anchors; setters give the node back, so
// that calls chain: SetLeft(SetTop(node, -8), 16).
class YmRectTransformExtensions {
public:
    static Node& SetAnchoredX(Node& rt, float x) {
        return Change(rt, [=](Rect& r) { r.position.x = x; });
    }
    static Node& SetAnchoredY(Node& rt, float y) {
        return Change(rt, [=](Rect& r) { r.position.y = y; });
    }
    static Node& SetAnchoredTop(Node& rt, float value) {
        return Offsets(rt, [=](glm::vec2&, glm::vec2& high) { high.y = -value; });
    }
    static Node& SetAnchoredBottom(Node& rt, float value) {
        return Offsets(rt, [=](glm::vec2& low, glm::vec2&) { low.y = value; });
    }
    static Node& SetAnchoredLeft(Node& rt, float value) { return SetLeft(rt, value); }
    static Node& SetAnchoredRight(Node& rt, float value) { return SetRight(rt, value); }
    static Node& SetAnchorMin(Node& rt, float x, float y) {
        return Change(rt, [=](Rect& r) { r.anchorMin = {x, y}; });
    }
    static Node& SetAnchorMax(Node& rt, float x, float y) {
        return Change(rt, [=](Rect& r) { r.anchorMax = {x, y}; });
    }

    static float GetX(const Node& rt) { return Low(rt.GetRect()).x; }
    static float GetY(const Node& rt) { return High(rt.GetRect()).y; }
    static float GetWidth(const Node& rt) { return rt.Size().x; }
    static float GetHeight(const Node& rt) { return rt.Size().y; }

    // These move it: its width or height stays.
    static Node& SetX(Node& rt, float x) {
        return Offsets(rt, [=](glm::vec2& low, glm::vec2& high) { high.x += x - low.x, low.x = x; });
    }
    static Node& SetY(Node& rt, float y) {
        return Offsets(rt, [=](glm::vec2& low, glm::vec2& high) { low.y += y - high.y, high.y = y; });
    }
    static Node& SetTop(Node& rt, float top) { return SetY(rt, top); }
    // These move one side. The bottom is the exception: it sets the upper corner.
    static Node& SetBottom(Node& rt, float bottom) {
        return Offsets(rt, [=](glm::vec2&, glm::vec2& high) { high.y = bottom; });
    }
    static Node& SetLeft(Node& rt, float left) {
        return Offsets(rt, [=](glm::vec2& low, glm::vec2&) { low.x = left; });
    }
    static Node& SetRight(Node& rt, float right) {
        return Offsets(rt, [=](glm::vec2&, glm::vec2& high) { high.x = -right; });
    }

    // The size beyond that of the anchors.
    static Node& SetSize(Node& rt, float width, float height) {
        return Change(rt, [=](Rect& r) { r.extra = {width, height}; });
    }
    static Node& SetWidth(Node& rt, float width) {
        return Change(rt, [=](Rect& r) { r.extra.x = width; });
    }
    static Node& SetHeight(Node& rt, float height) {
        return Change(rt, [=](Rect& r) { r.extra.y = height; });
    }

    static void UpdateImageSpriteSize(Image& image) { // as large as its picture
        if (image.m_Picture) SetSize(*image.GetNode(), image.m_Picture->Size().x, image.m_Picture->Size().y);
    }

    // The right and upper edges lie outside.
    static bool IsPositionInRect(const Node& rt, glm::vec2 position) {
        Box area = rt.Area();
        glm::vec2 at = rt.ToLocal(position);
        return at.x >= area.min.x && at.x < area.max.x && at.y >= area.min.y && at.y < area.max.y;
    }

private:
    static glm::vec2 Low(const Rect& r) { return r.position - r.pivot * r.extra; }
    static glm::vec2 High(const Rect& r) { return r.position + (1.f - r.pivot) * r.extra; }
    static Node& Change(Node& rt, auto change) {
        Rect rect = rt.GetRect();
        change(rect);
        rt.SetRect(rect);
        return rt;
    }
    static Node& Offsets(Node& rt, auto change) {
        return Change(rt, [&](Rect& r) {
            glm::vec2 low = Low(r), high = High(r);
            change(low, high);
            r.extra = high - low;
            r.position = low + r.pivot * r.extra;
        });
    }
};

// The same for any node: one without a rectangle has nothing to get or set.
class YmEngineExt {
public:
    static float GetUI_X(const Node& go) { return go.GetRect().position.x; }
    static float GetUI_Y(const Node& go) { return go.GetRect().position.y; }
    static float GetUI_Width(const Node& go) { return go.GetRect().extra.x; }
    static float GetUI_Height(const Node& go) { return go.GetRect().extra.y; }
    static void SetUI_X(Node& go, float x) {
        if (go.HasRect()) YmRectTransformExtensions::SetAnchoredX(go, x);
    }
    static void SetUI_Y(Node& go, float y) {
        if (go.HasRect()) YmRectTransformExtensions::SetAnchoredY(go, y);
    }
    static void SetUI_Pos(Node& go, float x, float y) { SetUI_X(go, x), SetUI_Y(go, y); }
    static void SetUI_Width(Node& go, float width) {
        if (go.HasRect()) YmRectTransformExtensions::SetWidth(go, width);
    }
    static void SetUI_Height(Node& go, float height) {
        if (go.HasRect()) YmRectTransformExtensions::SetHeight(go, height);
    }
};
