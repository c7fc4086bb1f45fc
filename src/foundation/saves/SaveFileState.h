#pragma once
#include "engine/core/Subscription.h"

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

// What a save file is, beyond its values.
//
// It is incomplete from the moment that something of it was found damaged or lost, until a whole file takes its place or the
// player keeps it as it is. All that while FILE.damaged lies beside it, as it was found; FILE itself holds what could be read.
// Where it is damaged again, what has outlived both lies there.
class SaveFileState {
public:
    using Path = std::filesystem::path;

    static constexpr std::int32_t Version = 1;   // a file's first bytes
    static bool IsNewer(std::string_view bytes); // of a version that this game can't read. Such a file isn't opened

    static Listeners<>& OnRefused(); // the disk didn't take a change, which is undone

    static bool IsMark(const Path& file) { return file.extension() == ".damaged"; }
    static bool IsIncomplete(const Path& file);
    static bool AnyIncomplete();                                           // of the player's save
    static std::string AsFound(const Path& file);                          // the bytes of FILE.damaged; none of a file that was gone
    static bool SetIncomplete(const Path& file, std::string_view asFound); // false: there was no room to keep it aside
    static void SetWhole(const Path& file);
};
