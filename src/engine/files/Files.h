#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Files and folders, and the one folder that keeps what outlives a run.
class Files {
public:
    using Path = std::filesystem::path;

    enum class Readers { All, Owner };

    static std::optional<std::string> Read(const Path& file); // nothing when it is missing or unreadable
    static bool Replace(const Path& file, std::string_view bytes,
                        Readers readers = Readers::All); // whole or not at all, whatever happens meanwhile
    static void SetAside(const Path& file);              // a damaged one, as FILE.damaged
    static std::vector<Path> List(const Path& folder);   // by name
    static bool Remove(const Path& path);                // a file, or a folder with all that is in it

    static const Path& DataFolder();
    static void SetDataFolder(const Path& folder);
    static void UseEmptyDataFolder(); // one of its own for this process, gone when it ends
    static bool LockDataFolder();     // false while another game uses it; held until the process ends or moves to another folder
};
