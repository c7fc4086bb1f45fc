#pragma once
#include "engine/scene/Scene.h"

class Camera;

// The scene's components, each once.
class YmGameObject {
public:
    template <class T>
    static T* GetComponentInScene(bool inActive = false) {
        return Scene::Find<T>(inActive ? Search::All : Search::Active);
    }
    template <class T>
    static std::vector<T*> GetComponentsInScene(bool inActive = false) {
        return Scene::FindAll<T>(inActive ? Search::All : Search::Active);
    }
    template <class T>
    static void GetComponentsInScene(std::vector<T*>& comList, bool inActive = false) {
        for (T* one : GetComponentsInScene<T>(inActive)) comList.push_back(one);
    }
};

// What can be done with any node.
class YmGameObjectExtensions {
public:
    static Node* FindGameObjectByPathInChild(const Node& node, std::string_view path) { return path.empty() ? nullptr : node.Find(path); }
    template <class T>
    static T* FindComponentByPathInChild(const Node& node, std::string_view path) {
        Node* found = FindGameObjectByPathInChild(node, path);
        return found ? found->Get<T>() : nullptr;
    }
    template <class T>
    static T* GetComponentOrInChindren(const Node& node) {
        return node.FindIn<T>(Search::All);
    }
    template <class T>
    static T* GetOrAddComponent(Node& node) {
        return node.GetOrAdd<T>();
    }
    template <class T>
    static T* GetOrCreateComponent(Node& node) {
        return node.GetOrAdd<T>();
    }

    static Camera* GetCurrentSceneCamera();
    static void RemoveChildren(Node& node, std::string_view skipChildName = "", bool destroyImmediate = false);
    static void SetAllChildrenActive(Node& node, bool active);
    static std::string GetRoute(const Node& node, std::string_view splitter); // names from the root down
    static void SetAllChildrenLayer(Node& node, Layer layer);                 // itself, and what has a rectangle below it
    static void SetAllChildrenUILayer(Node& node) { SetAllChildrenLayer(node, Layer::UI); }
    static void SetAllChildrenMapLayer(Node& node) { node.SetLayer(Layer::Map); }
};
