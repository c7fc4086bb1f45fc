#pragma once
#include <string>

// Paths as text, with either kind of slash, and whole folders.
class YmFileUtils {
public:
    static std::string GetFileName(const std::string& sfile);                           // from the last backslash on
    static std::string GetFileName(const std::string& sPath, const std::string& sfile); // behind sPath
    static std::string GetDirName(const std::string& sfile);
    static void ClearDirectory(const std::string& path) { DeleteFiles(path); }
    static void DeleteFiles(const std::string& dir); // and the folder; an empty one stays
    static void CopyDirectory(const std::string& sPath, const std::string& dPath, bool removeOldVersion);
};
