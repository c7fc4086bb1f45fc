#include "engine/input/PointerModule.h"

#include "engine/input/EventSystem.h"
#include "engine/layout/Canvas.h"

#include <algorithm>
#include <glm/geometric.hpp>

void PointerModule::Deactivate() {
    CancelAll();
    EventSystem::Get().Select(nullptr);
}

void PointerModule::CancelAll() {
    std::vector<int> ids;
    for (auto& [id, pointer] : m_Pointers) ids.push_back(id);
    for (int id : ids)
        if (auto found = m_Pointers.find(id); found != m_Pointers.end()) Cancel(found->second);
}

bool PointerModule::OverInterface() const {
    return std::ranges::any_of(m_Pointers, [](auto& one) { return one.second.entered && one.second.entered->template FindUp<Canvas>(); });
}

PointerEvent& PointerModule::GetPointer(int id, glm::vec2 position, bool pressed) {
    auto [found, isNew] = m_Pointers.try_emplace(id);
    PointerEvent& pointer = found->second;
    pointer.id = id;
    pointer.used = false;
    pointer.delta = isNew || pressed ? glm::vec2(0) : position - pointer.position;
    pointer.position = position;
    pointer.hit = EventSystem::Get().HitTest(position);
    return pointer;
}

void PointerModule::Enter(PointerEvent& pointer, Node* now) {
    if (pointer.entered == now && bool(pointer.entered) == bool(now)) return;
    std::vector<Ref<Node>> chain;
    for (Node* node = now; node; node = node->Parent()) chain.emplace_back(node);
    auto before = std::exchange(pointer.hovered, chain);
    pointer.entered = Ref<Node>(now);
    auto has = [](auto& list, auto& node) { return std::ranges::find(list, node) != list.end(); };
    for (auto& node : before)
        if (node && !has(chain, node)) Events::Execute(node.Get(), pointer, &PointerExitHandler::OnPointerExit);
    for (auto& node : chain)
        if (node && !has(before, node)) Events::Execute(node.Get(), pointer, &PointerEnterHandler::OnPointerEnter);
}

void PointerModule::ProcessMove(PointerEvent& pointer) {
    Enter(pointer, pointer.hit.node.Get());
    if (pointer.delta != glm::vec2(0)) Events::ExecuteHierarchy(pointer.entered.Get(), pointer, &PointerMoveHandler::OnPointerMove);
}

void PointerModule::ProcessDrag(PointerEvent& pointer) {
    if (!pointer.dragTarget || pointer.delta == glm::vec2(0)) return;
    if (!pointer.dragging) {
        float way = glm::distance(pointer.position, pointer.pressPosition);
        if (pointer.useDragThreshold && way < EventSystem::Get().DragThreshold()) return;
        pointer.dragging = true;
        const glm::vec2 now = std::exchange(pointer.position, pointer.position - pointer.delta); // or a flick within a frame moves nothing
        Events::Execute(pointer.dragTarget.Get(), pointer, &BeginDragHandler::OnBeginDrag);
        pointer.position = now;
    }
    if (pointer.pressTarget != pointer.dragTarget) { // a button in a list lets go as soon as the list moves
        Events::Execute(pointer.pressTarget.Get(), pointer, &PointerUpHandler::OnPointerUp);
        pointer.eligibleForClick = false;
        pointer.SetPress(nullptr, nullptr);
    }
    Events::Execute(pointer.dragTarget.Get(), pointer, &DragHandler::OnDrag);
}

void PointerModule::DeselectIfChanged(PointerEvent& pointer) {
    auto& system = EventSystem::Get();
    if (Events::GetEventHandler<SelectHandler>(pointer.hit.node.Get()) != system.Selected()) system.Select(nullptr);
}
