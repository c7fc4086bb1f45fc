/*
 * Follows fingers with markers copied from one circle. Update keeps a list of finger and marker:
 * an entry comes when a touch begins, moves with it and leaves when it ends, while the marker
 * itself stays a moment longer. Simulated touches make a marker through the same Mark, but never
 * enter the list, as they only have to vanish after a set time.
 */
#include "app/developer/YmDebugTouch.h"

#include "engine/core/Random.h"
#include "engine/draw/Camera.h"
#include "engine/files/Settings.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"

static constexpr float AfterTouch = 0.35f, AfterSimTouch = 0.5f; // seconds that a marker stays
static constexpr int Scatter = 15;

void YmDebugTouch::Describe(Fields& f) { f("circle", &circle); }

void YmDebugTouch::Switch(bool on) {
    Settings::Set("YmDebugTouch", int(on));
    // Search::All is there to find the component while its node is inactive; otherwise it couldn't
    // be switched on again. The setting is stored even when none is found.
    if (auto* shown = Scene::Find<YmDebugTouch>(Search::All)) shown->GetNode()->SetActive(on);
}

void YmDebugTouch::Update() {
    for (const Touch& touch : Input::Touches()) {
        auto known = std::ranges::find(touches, touch.finger, &YmDebugTouchLocation::touchId);
        if (touch.phase == Touch::Phase::Began) {
            // Put in front, so that the search above finds a finger's newest marker first.
            touches.insert(touches.begin(), {touch.finger, Ref<Node>(Mark(fmt::format("Touch{}", touch.finger), touch.position))});
        } else if (known == touches.end()) {
            // A touch that began while this component wasn't updating has no marker to move.
            continue;
        } else if (touch.phase == Touch::Phase::Moved) {
            known->circle->SetWorldPosition(GetTouchPosition(touch.position));
        } else if (touch.phase == Touch::Phase::Ended) {
            // The entry goes at once, so the same finger can begin anew within the 0.35 seconds in
            // which the old marker is still seen.
            known->circle->Destroy(AfterTouch);
            touches.erase(known);
        }
    }
}

glm::vec2 YmDebugTouch::GetTouchPosition(glm::vec2 screenPosition) const { return GetNode()->Get<Camera>()->ToWorld(screenPosition); }

Node* YmDebugTouch::Mark(std::string name, glm::vec2 screenPosition) const {
    Node* marker = Copy(*circle, nullptr);
    marker->SetName(std::move(name));
    marker->SetWorldPosition(glm::vec3(GetTouchPosition(screenPosition), 0));
    marker->SetLayer(Layer::DebugTest);
    marker->SetActive(true);
    return marker;
}

void YmDebugTouch::SimTouch(glm::vec2 screenPosition, bool random) {
    if (random) screenPosition += glm::vec2{Random::Shared().Range(-Scatter, Scatter), Random::Shared().Range(-Scatter, Scatter)};
    Mark("Touch 999", screenPosition)->Destroy(AfterSimTouch);
}

void YmDebugTouch::SimTouchWorldPosition(glm::vec2 position) {
    if (auto* shown = Scene::Find<YmDebugTouch>()) shown->SimTouch(shown->GetNode()->Get<Camera>()->ToScreen(position), true);
}

void YmDebugTouch::SimTouchScreenPosition(glm::vec2 position) {
    auto* shown = Scene::Find<YmDebugTouch>(Search::All);
    if (!shown) return;
    shown->GetNode()->SetActive(true);
    shown->SimTouch(position, false);
}
