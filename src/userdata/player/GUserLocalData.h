#pragma once
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

// The runs of the treasure hunts, "user_local_data.ndb".
class GUserLocalData final : public SaveStore, public YmSingleton<GUserLocalData> {
public:
    GUserLocalData() : SaveStore("user_local_data.ndb") {}

    static std::unique_ptr<GUserLocalData> ReadFromMemory(std::string image) { return FromMemory<GUserLocalData>(std::move(image)); }
    static bool WriteFileFromMemory(std::string_view image) { return Instance().ReplaceFile(image); }
};
