/*
 * Cuts paths as plain text, and clears or copies folders with calls that throw when the disk
 * refuses.
 */
#include "spare/YmFileUtils.h"

#include <filesystem>

namespace fs = std::filesystem;

// "a\b.txt" gives "\b.txt". A text whose only backslash comes first is returned whole.
std::string YmFileUtils::GetFileName(const std::string& sfile) {
    size_t slash = sfile.rfind('\\');
    return slash == sfile.npos || slash == 0 ? sfile : sfile.substr(slash);
}
std::string YmFileUtils::GetFileName(const std::string& sPath, const std::string& sfile) {
    // The last match counts: "data/" in "data/x/data/b.txt" leaves "b.txt". An empty sPath matches
    // at the end and leaves nothing.
    size_t at = sfile.rfind(sPath);
    return at == sfile.npos ? sfile : sfile.substr(at + sPath.size());
}
std::string YmFileUtils::GetDirName(const std::string& sfile) {
    size_t slash = sfile.find_last_of("\\/");
    return slash == sfile.npos || slash == 0 ? sfile : sfile.substr(0, slash);
}

void YmFileUtils::DeleteFiles(const std::string& dir) {
    if (fs::is_directory(dir) && !fs::is_empty(dir)) fs::remove_all(dir);
}

void YmFileUtils::CopyDirectory(const std::string& sPath, const std::string& dPath, bool removeOldVersion) {
    if (removeOldVersion) fs::remove_all(dPath);
    // Copying from a missing folder would throw; made here, it gives an empty copy.
    fs::create_directories(sPath);
    fs::create_directories(dPath);
    fs::copy(sPath, dPath, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}
