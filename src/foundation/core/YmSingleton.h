#pragma once
#include "engine/core/Service.h"

// The one instance of a class that sets itself up in its constructor:
//     class GUserData : public YmSingleton<GUserData> { ... };
template <class T>
class YmSingleton {
public:
    static T& Instance() { return Instances::Of<T>(); }
};

// The one instance of a game manager. `Init` runs once, before anybody else sees the new object.
template <class T>
class SingleTon {
public:
    static T& Instance() {
        return Instances::Of<T>([](T& made) { static_cast<SingleTon&>(made).Init(); });
    }
    virtual ~SingleTon() = default;

protected:
    virtual void Init() {}
};
