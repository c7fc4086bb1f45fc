#include "engine/draw/Camera.h"

#include "engine/core/Service.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace {
struct Cameras { // running ones, as they came
    std::vector<Camera*> list;
};
} // namespace

void Camera::OnEnable() { Instances::Of<Cameras>().list.push_back(this); }
void Camera::OnDisable() { std::erase(Instances::Of<Cameras>().list, this); }

std::vector<Camera*> Camera::All() {
    auto all = Instances::Of<Cameras>().list;
    std::ranges::stable_sort(all, {}, &Camera::m_Depth);
    return all;
}

Camera* Camera::Main() {
    auto& list = Instances::Of<Cameras>().list;
    auto before = [](Camera* a, Camera* b) {
        bool world = a->Shows(Layer::Default), other = b->Shows(Layer::Default);
        return world != other ? world : a->m_Depth < b->m_Depth;
    };
    return list.empty() ? nullptr : *std::ranges::min_element(list, before);
}

Box Camera::ScreenArea() const {
    glm::vec2 size = Screen::Size();
    return {m_Viewport.min * size, m_Viewport.max * size};
}
float Camera::Aspect() const { return ScreenArea().Size().x / ScreenArea().Size().y; }
float Camera::PixelsPerUnit() const { return ScreenArea().Size().y / (2 * m_Size); }

Affine Camera::ToPixels() const {
    return Look(GetNode()->WorldPosition(), GetNode()->World().Degrees(), PixelsPerUnit(), ScreenArea().Centre());
}

Affine Camera::Look(glm::vec2 at, float degrees, float pixelsPerUnit, glm::vec2 middle) {
    Affine turn = Affine::Make({0, 0, 0}, -degrees, glm::vec3(pixelsPerUnit));
    glm::vec2 moved = middle - turn * at;
    turn.tx = moved.x, turn.ty = moved.y;
    return turn;
}

Box Camera::View() const { return ToPixels().Inverse().Around(ScreenArea()); }
glm::vec2 Camera::ToScreen(glm::vec2 world) const { return ToPixels() * world; }
glm::vec2 Camera::ToWorld(glm::vec2 screen) const { return ToPixels().Inverse() * screen; }
glm::vec2 Camera::ToViewport(glm::vec2 world) const { return (ToScreen(world) - ScreenArea().min) / ScreenArea().Size(); }
glm::vec2 Camera::FromViewport(glm::vec2 point) const { return ToWorld(ScreenArea().min + point * ScreenArea().Size()); }

Pixels Camera::Shoot(const Box& world, glm::ivec2 size, const Node* only) const {
    if (size.x <= 0 || size.y <= 0) return {};
    float over = float(std::max(size.x, size.y)) / Window::LargestPicture();
    if (over > 1) size = glm::max(glm::ivec2(glm::vec2(size) / over), 1);
    return Window::Read(size, m_Background, [&] {
        DrawList& list = DrawList::Shared();
        list.Collect(only);
        list.Begin(size);
        glm::vec2 scale = glm::vec2(size) / world.Size(), middle = glm::vec2(size) * 0.5f;
        list.Draw(Look(world.Centre(), 0, std::max(scale.x, scale.y), middle), {{0, 0}, size}, world, m_Layers, {0, 0, 0, 0});
        list.Result().Submit();
    });
}

void Camera::Describe(Fields& f) {
    f("size", &m_Size);
    f("depth", &m_Depth);
    f("layers", &m_Layers);
    f("background", &m_Background);
}
