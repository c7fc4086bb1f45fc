#pragma once
#include "engine/core/Service.h"
#include "engine/scene/Node.h"

// The node of what lives as long as the game does: the phone's bridge, the clock, the receiver, the save manager.
Node* GameServicesNode();

// The one T on that node, which joins it when first asked for.
template <class T>
T& GameService() {
    if (!Service<T>::Get()) GameServicesNode()->template Add<T>();
    return *Service<T>::Get();
}
