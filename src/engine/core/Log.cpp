/*
 * Prints log entries to stderr and hands them on to numbered listeners, with one mutex around the
 * state that the methods share.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <vector>

namespace {
struct State {
    std::mutex mutex; // workers log too
    std::vector<std::pair<int, Log::Listener>> listeners;
    int last = 0;
    Log::Level printed = Log::Level::Info;
};
State& TheState() {
    static State state;
    return state;
}
} // namespace

void Log::Write(Level level, std::string_view text) {
    constexpr const char* names[] = {"", "warning: ", "error: "};
    std::vector<std::pair<int, Listener>> listeners;
    {
        std::lock_guard lock(TheState().mutex);
        if (level >= TheState().printed) std::fprintf(stderr, "%s%.*s\n", names[int(level)], int(text.size()), text.data());
        // Copied so that listeners run without the lock: one that logs or calls Unlisten would
        // otherwise wait for itself. One that is removed meanwhile may still hear this entry.
        listeners = TheState().listeners;
    }
    for (auto& [number, listener] : listeners) listener(level, text);
}

void Log::PrintFrom(Level level) {
    std::lock_guard lock(TheState().mutex);
    TheState().printed = level;
}

int Log::Listen(Listener listener) {
    std::lock_guard lock(TheState().mutex);
    // Counted up before use, so the first number is 1 and 0 stays free.
    TheState().listeners.emplace_back(++TheState().last, std::move(listener));
    return TheState().last;
}

void Log::Unlisten(int number) {
    std::lock_guard lock(TheState().mutex);
    std::erase_if(TheState().listeners, [&](auto& entry) { return entry.first == number; });
}
