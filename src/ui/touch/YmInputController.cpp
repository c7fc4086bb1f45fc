#include "ui/touch/YmInputController.h"

#include "engine/core/Service.h"
#include "engine/scene/Scene.h"
#include "ui/dialogs/Turn.h"

struct YmInputController::State {
    using OnCheckEvent = std::function<bool()>; // true: it swallows the key
    using List = std::vector<YmEscapeListener*>;
    std::shared_ptr<List> listeners = std::make_shared<List>(); // the last is asked first
    OnCheckEvent m_OnCheckEvent;
};
YmInputController::State& YmInputController::The() { return Instances::Of<State>(); }

bool YmInputController::EscapeEventEnable() { return !YmUIDialogManager::Changes() && !YmUIDialogManager::Opens() && !Turn::Holds(); }

void YmInputController::AddEscapeListener(YmEscapeListener& listener) {
    if (listener.m_Listens) return;
    The().listeners->push_back(&listener);
    listener.m_Listens = Subscription([list = The().listeners, &listener] { std::erase(*list, &listener); });
}
void YmInputController::RemoveEscapeListener(YmEscapeListener& listener) { listener.m_Listens.End(); }
void YmInputController::ClearAllListener() {
    for (auto all = *The().listeners; auto* listener : all) listener->m_Listens.End();
}
void YmInputController::SetOnCheckEvent(std::function<bool()> swallows) { The().m_OnCheckEvent = std::move(swallows); }

void YmInputController::DispatchEscapePressedEvent() {
    State& state = The();
    if (!EscapeEventEnable() || (state.m_OnCheckEvent && state.m_OnCheckEvent()) || Scene::Find<EscapeBlocker>()) return;
    for (auto left = *state.listeners; !left.empty(); left.pop_back()) {
        YmEscapeListener* listener = left.back();
        if (!std::ranges::count(*state.listeners, listener)) continue; // it went while another was asked
        auto* object = dynamic_cast<Object*>(listener);
        auto* component = dynamic_cast<Component*>(listener);
        if ((object && !object->Alive()) || (component && !component->GetNode()->ActiveInTree())) continue;
        Ref<Object> kept(object); // it may end itself
        if (listener->OnEscapePressed()) return;
    }
}
