#pragma once
#include "engine/core/Object.h"

#include <functional>
#include <memory>

// What the process holds once for all. Emptied between tests and when a play restarts the game.
class Instances {
public:
    // The one T, made when first asked for. `init` runs before anybody else can see it.
    template <class T>
    static T& Of(void (*init)(T&) = nullptr) {
        if (!s_Instance<T>) {
            auto made = std::make_shared<std::conditional_t<std::is_base_of_v<Object, T>, Ref<T>, std::unique_ptr<T>>>(new T);
            if (init) init(**made);
            s_Instance<T> = &**made;
            OnClear([made] {
                s_Instance<T> = nullptr;
                if constexpr (std::is_base_of_v<Object, T>) (*made)->Destroy();
                *made = nullptr;
            });
        }
        return *s_Instance<T>;
    }
    static void OnClear(std::function<void()> clear); // the youngest goes first
    static void Clear();

private:
    template <class T>
    inline static T* s_Instance = nullptr;
};

// The slot through which a lower room reaches a higher one. Whoever asks must live with nobody there.
template <class T>
class Service {
public:
    static T* Get() { return s_Service; }
    static void Set(T* service) {
        if (!s_Service && service) Instances::OnClear([] { s_Service = nullptr; });
        s_Service = service;
    }

private:
    inline static T* s_Service = nullptr;
};
