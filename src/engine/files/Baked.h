#pragma once
#include "engine/files/BakedIndex.h"

// What the baker made of the content, read once. Safe from any thread.
class Baked {
public:
    static const BakedIndex& Index(); // empty, and an error, when it is missing
    static const std::filesystem::path& Folder();
    static const BakedPicture* FindPicture(std::string_view key);
    static const BakedSound* FindSound(std::string_view key);
};
