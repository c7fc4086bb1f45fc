#pragma once
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;

// A fault in a source: its text begins with file and line, so that editors jump there.
struct SourceError : std::runtime_error {
    SourceError(const fs::path& file, int line, std::string_view what);
};

int LineAt(std::string_view text, size_t offset);

std::string ReadFile(const fs::path& file);
void WriteFile(const fs::path& file, std::string_view bytes);      // beside it first, then renamed: a broken run leaves no half file
bool WriteIfChanged(const fs::path& file, std::string_view bytes); // true when it was written

std::string Hash(std::string_view bytes); // 32 hexadecimal digits

// Calls work(0) … work(count - 1) on all cores. Errors of the sources are gathered, so that one run reports them all.
void Parallel(size_t count, const std::function<void(size_t)>& work, std::vector<std::string>& errors);
