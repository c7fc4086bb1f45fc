#pragma once
#include "engine/core/Service.h"

class YmKVDataBase;

// The copy of the save on the server, which registers itself as Service<CloudSave>. Without it the save stays on the device.
class CloudSave {
public:
    virtual ~CloudSave() = default;
    virtual void CommitNow() = 0;     // something worth keeping has happened
    virtual void SaveGameLevel() = 0; // upgrades have changed

    static void Commit() {
        if (auto* cloud = Service<CloudSave>::Get()) cloud->CommitNow();
    }
};

// What a higher room writes into the main save's copy on its way to the cloud:
//     static const UploadStamp stamp(Ym_DynamicDifficulty::SaveTime);
struct UploadStamp {
    explicit UploadStamp(void (*stamp)(YmKVDataBase& copy));
};
