#pragma once
#include <filesystem>

// The folders of the save files. Every store puts its file into the first one.
class YmGameUserData {
public:
    static std::filesystem::path gamePersistentDataPath();
    static std::filesystem::path gameOldVersionPersistentDataPath(); // where an earlier version kept them
    static std::filesystem::path authenticationPersistentDataPath();

    static void ClearCurrentDataFile(); // closes every store first; the next use of one starts it anew
    static void ClearAllOldVersionDataFile();
};
