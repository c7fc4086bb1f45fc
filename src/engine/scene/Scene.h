#pragma once
#include "engine/scene/Node.h"

// The one scene: its roots in order, and the frame's steps over their components.
class Scene {
public:
    static const std::vector<Ref<Node>>& Roots();
    static Node* Find(std::string_view path); // from a root's name down, inactive ones too
    template <class T>
    static T* Find(Search search = Search::Active) {
        for (auto& root : Roots())
            if (search == Search::All || root->ActiveSelf())
                if (T* found = root->FindIn<T>(search)) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindAll(Search search = Search::Active) {
        std::vector<T*> found;
        for (auto& root : Roots())
            if (search == Search::All || root->ActiveSelf())
                for (T* one : root->FindAllIn<T>(search)) found.push_back(one);
        return found;
    }
    static void Clear(bool keptToo = false); // as a scene load does
    static int NodeCount();

private:
    friend class Node;
    friend class Component;
    friend class Frame;
    friend class Lifecycle;
    friend void ResetEngine();

    static std::vector<Ref<Node>>& RootList();
    static void List(Component& component); // it takes part in frames from the next phase on
    static void Bury(Ref<Object> object);   // memory goes at the end of the frame
    static bool RunsBefore(const Component* a, const Component* b);
    static void StartNew();
    static void Update();
    static void LateUpdate();
    static void FreeMemory();
    static void TellAll(const std::function<void(Component&)>& hook); // every running component
};
