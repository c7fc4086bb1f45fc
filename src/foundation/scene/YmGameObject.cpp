#include "foundation/scene/YmGameObject.h"

#include "engine/draw/Camera.h"

Camera* YmGameObjectExtensions::GetCurrentSceneCamera() { return Camera::Main(); }

void YmGameObjectExtensions::RemoveChildren(Node& node, std::string_view skipChildName, bool) {
    auto children = node.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if (!*child || (!skipChildName.empty() && (*child)->Name() == skipChildName)) continue;
        (*child)->SetActive(false);
        (*child)->Destroy(); // at once for every search, and its memory at the frame's end
    }
}

void YmGameObjectExtensions::SetAllChildrenActive(Node& node, bool active) {
    for (auto children = node.Children(); auto& child : children) child->SetActive(active);
}

std::string YmGameObjectExtensions::GetRoute(const Node& node, std::string_view splitter) {
    return node.Parent() ? fmt::format("{}{}{}", GetRoute(*node.Parent(), splitter), splitter, node.Name()) : node.Name();
}

void YmGameObjectExtensions::SetAllChildrenLayer(Node& node, Layer layer) {
    node.SetLayer(layer, false);
    auto below = [&](auto& self, Node& parent) -> void {
        for (auto& child : parent.Children()) {
            if (child->HasRect()) child->SetLayer(layer, false);
            self(self, *child);
        }
    };
    below(below, node);
}
