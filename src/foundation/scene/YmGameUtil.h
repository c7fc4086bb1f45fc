#pragma once
#include "engine/scene/Scene.h"
#include "foundation/core/YmSingleton.h"
#include "foundation/scene/Bounds.h"

class Camera;

// Helpers that game code needs in many places.
class YmGameUtil final : public YmSingleton<YmGameUtil> {
public:
    static constexpr int DesiredHeight = 100; // pixels a unit, in snapshots

    // ---- the first finger, or else the mouse
    bool IsTouchDown() const;
    bool IsTouchMove() const; // fingers only
    bool IsTouchUp() const;
    bool IsPointerOverGameObject() const;           // on something of the interface
    bool IsScreenAbove18x9() const;                 // upright screens
    void TouchDown() { mCanProcessTouchUp = true; } // a drag later takes back that its end may count as a tap
    void TouchMove() { mCanProcessTouchUp = false; }
    bool CanProcessTouchUp() const { return mCanProcessTouchUp; }

    // ---- time stamps
    std::int32_t GetTickCountFromSystemStartup() const; // milliseconds; it wraps
    std::int64_t CurrentTimeStampSeconds() const;       // Unix time
    std::int64_t CurrentTimeStamp() const;              // in milliseconds
    std::int64_t CurrentDayTimeStamp() const;           // of this day's local midnight, in milliseconds

    // ---- what a node shows
    glm::vec3 GetTransformCenterV3(const Node& parent) const;  // its middle, wherever its pivot lies
    void GetTransformCenter(Node& parent) const;               // moves the pivot there; nothing is seen to move
    static Bounds GetBoundsOfObject(const Node& targetObject); // inactive parts too; an empty box at the node when it shows nothing
    static bool SnapShotToFile(const Camera& targetCamera, const Node& targetObject, const std::string& filePath);

    static std::string ReadFileData(const std::string& filePath); // throws when it can't be read

    // ---- the scene's components
    template <class T>
    static T* GetComponentInScene(bool inActive = false) {
        return Scene::Find<T>(inActive ? Search::All : Search::Active);
    }
    template <class T>
    static T* GetComponentInScene(const std::function<bool(T&)>& predicate, bool inActive = false) {
        for (T* one : Scene::FindAll<T>(inActive ? Search::All : Search::Active))
            if (predicate(*one)) return one;
        return nullptr;
    }
    // A root's own component comes twice: alone, and with those below it.
    template <class T>
    static std::vector<T*> GetComponentsInScene(bool inActive = false) {
        std::vector<T*> found;
        for (auto& root : Scene::Roots()) {
            if (!inActive && !root->ActiveSelf()) continue;
            if (T* own = root->Get<T>()) found.push_back(own);
            for (T* one : root->FindAllIn<T>(inActive ? Search::All : Search::Active)) found.push_back(one);
        }
        return found;
    }
    template <class T>
    static void DeactiveComponentInScene(bool inActive = false) {
        if (T* found = GetComponentInScene<T>(inActive)) found->GetNode()->SetActive(false);
    }
    template <class T>
    static T* GetComponentOrInChindrenIfNull(const Node& node, T* known, bool includeInactive = false) {
        if (known && known->Alive()) return known;
        T* own = node.Get<T>();
        return own ? own : node.FindIn<T>(includeInactive ? Search::All : Search::Active);
    }

private:
    bool mCanProcessTouchUp = false;
};
