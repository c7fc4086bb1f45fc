#include "engine/files/Files.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cerrno>
#include <cstdlib>

namespace fs = std::filesystem;

namespace {
struct Folder {
    Files::Path path;
    int lock = -1;
    std::vector<Files::Path> ofThisProcess;

    ~Folder() {
        for (auto& folder : ofThisProcess) Files::Remove(folder);
    }
};
Folder& TheFolder() {
    static Folder folder;
    return folder;
}

Files::Path PlayersFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Files::Path(data) / "pomelune";
    const char* home = std::getenv("HOME");
    return Files::Path(home && *home ? home : ".") / ".local/share/pomelune";
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}

void SyncFolder(const Files::Path& folder) {
    int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return;
    fsync(handle);
    close(handle);
}
} // namespace

std::optional<std::string> Files::Read(const Path& file) {
    std::error_code error;
    if (!fs::is_regular_file(file, error)) return {};
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    std::string bytes(in ? size_t(in.tellg()) : 0, '\0');
    in.seekg(0);
    if (in.read(bytes.data(), std::streamsize(bytes.size()))) return bytes;
    Log::Error("can't read {}", file.string());
    return {};
}

bool Files::Replace(const Path& file, std::string_view bytes, Readers readers) {
    Path folder = file.parent_path(), beside = file;
    beside += fmt::format(".{}.new", getpid()); // two games may write into one cloud folder
    std::error_code ignored;
    if (!folder.empty()) fs::create_directories(folder, ignored);

    int handle = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, readers == Readers::Owner ? 0600 : 0644);
    bool done = handle >= 0 && WriteAll(handle, bytes) && fsync(handle) == 0;
    int reason = errno;
    if (handle >= 0) close(handle);
    if (done && rename(beside.c_str(), file.c_str()) == 0) {
        SyncFolder(folder.empty() ? "." : folder);
        return true;
    }
    if (done) reason = errno;
    unlink(beside.c_str());
    Log::Error("can't write {}: {}", file.string(), std::strerror(reason));
    return false;
}

void Files::SetAside(const Path& file) {
    std::error_code ignored;
    fs::rename(file, Path(file) += ".damaged", ignored);
}

std::vector<Files::Path> Files::List(const Path& folder) {
    std::vector<Path> found;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) found.push_back(entry->path());
    std::sort(found.begin(), found.end());
    return found;
}

// A folder loses its name first, so that nobody ever meets half of it.
bool Files::Remove(const Path& path) {
    std::error_code error;
    if (!fs::is_directory(fs::symlink_status(path, error))) return fs::remove(path, error);
    Path gone = (path.has_filename() ? path : path.parent_path()).string() + ".removed";
    fs::remove_all(gone, error); // left by a run that was killed here
    fs::rename(path, gone, error);
    if (error) {
        Log::Error("can't remove {}: {}", path.string(), error.message());
        return false;
    }
    fs::remove_all(gone, error);
    return true;
}

const Files::Path& Files::DataFolder() {
    Folder& folder = TheFolder();
    if (folder.path.empty()) folder.path = PlayersFolder();
    return folder.path;
}

void Files::SetDataFolder(const Path& folder) {
    if (TheFolder().lock >= 0) close(std::exchange(TheFolder().lock, -1));
    TheFolder().path = fs::absolute(folder);
}

void Files::UseEmptyDataFolder() {
    std::string name = (fs::temp_directory_path() / "game-XXXXXX").string();
    if (!mkdtemp(name.data())) Log::Error("can't make {}: {}", name, std::strerror(errno));
    SetDataFolder(name);
    TheFolder().ofThisProcess.push_back(name);
}

bool Files::LockDataFolder() {
    Folder& folder = TheFolder();
    if (folder.lock >= 0) return true;
    std::error_code ignored;
    fs::create_directories(DataFolder(), ignored);
    folder.lock = open(DataFolder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder.lock < 0) return true;                                                    // without a folder there is nothing to share
    if (flock(folder.lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true; // some network folders know no locks
    close(std::exchange(folder.lock, -1));
    return false;
}
