#pragma once
#include "engine/scene/Node.h"

// Draws a marker at every finger. It lies on the node of a camera that shows the layer DebugTest.
class YmDebugTouch final : public Component {
    COMPONENT(YmDebugTouch)
public:
    static void Enable() { Switch(true); }
    static void Disable() { Switch(false); }
    static void SimTouchWorldPosition(glm::vec2 position);  // a little off, as a finger is
    static void SimTouchScreenPosition(glm::vec2 position); // switches it on

    void SimTouch(glm::vec2 screenPosition, bool random);
    glm::vec2 GetTouchPosition(glm::vec2 screenPosition) const;

    void Describe(Fields& f) override;
    void Update() override;

private:
    struct YmDebugTouchLocation {
        int touchId;
        Ref<Node> circle;
    };
    Ref<Node> circle;
    std::vector<YmDebugTouchLocation> touches;

    static void Switch(bool on);
    Node* Mark(std::string name, glm::vec2 screenPosition) const;
};
