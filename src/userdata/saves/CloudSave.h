#pragma once
#include "engine/core/Service.h"

// The copy of the save on the server, which registers itself as Service<CloudSave>. Without it the save stays on the device.
class CloudSave {
public:
    virtual ~CloudSave() = default;
    virtual void SaveGameLevel() = 0; // progress or upgrades have changed

    static void Commit() {
        if (auto* cloud = Service<CloudSave>::Get()) cloud->SaveGameLevel();
    }
};
