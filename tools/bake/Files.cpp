/*
 * Gives the baking steps their shared means to read, write, hash and run work side by side.
 * WriteIfChanged compares through ReadFile and hands over to WriteFile, which puts a finished file
 * in place by renaming. Failures are thrown as exceptions, which Parallel turns into lines of
 * text.
 */
#include "Files.h"

#include <fmt/format.h>
#include <unistd.h>
#include <xxhash.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iterator>
#include <mutex>
#include <thread>

SourceError::SourceError(const fs::path& file, int line, std::string_view what)
    : std::runtime_error(fmt::format("{}:{}: {}", file.lexically_normal().string(), line, what)) {}

// Lines count from 1: in "a\nb" offset 2 lies behind one break and gives 2.
int LineAt(std::string_view text, size_t offset) { return 1 + int(std::ranges::count(text.substr(0, offset), '\n')); }

std::string ReadFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error(fmt::format("{}: can't be read", file.string()));
    return {std::istreambuf_iterator<char>(in), {}};
}

void WriteFile(const fs::path& file, std::string_view bytes) {
    // With the process id this keeps names apart when several threads or runs write the same file
    // at once.
    static std::atomic<int> count;
    fs::create_directories(file.parent_path());
    fs::path beside = fmt::format("{}.{}-{}", file.string(), getpid(), count++);
    std::ofstream out(beside, std::ios::binary);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    // Closing flushes the last bytes, so a full disk shows in the check below, before the rename.
    out.close();
    if (!out) throw std::runtime_error(fmt::format("{}: can't be written", file.string()));
    fs::rename(beside, file);
}

bool WriteIfChanged(const fs::path& file, std::string_view bytes) {
    if (fs::exists(file) && fs::file_size(file) == bytes.size() && ReadFile(file) == bytes) return false;
    WriteFile(file, bytes);
    return true;
}

std::string Hash(std::string_view bytes) {
    XXH128_hash_t hash = XXH3_128bits(bytes.data(), bytes.size());
    return fmt::format("{:016x}{:016x}", hash.high64, hash.low64);
}

void Parallel(size_t count, const std::function<void(size_t)>& work, std::vector<std::string>& errors) {
    std::atomic<size_t> next = 0;
    std::mutex lock;
    // Declared last and so destroyed first: the threads are joined while the counter and the lock
    // still exist.
    std::vector<std::jthread> threads;
    for (size_t t = 0; t < std::min<size_t>(count, std::max(1u, std::thread::hardware_concurrency())); ++t)
        threads.emplace_back([&] {
            for (size_t i; (i = next++) < count;) {
                try {
                    work(i);
                } catch (const std::exception& error) {
                    std::lock_guard guard(lock);
                    errors.emplace_back(error.what());
                }
            }
        });
}
