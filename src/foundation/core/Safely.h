#pragma once
#include "engine/frame/Task.h"
#include "foundation/core/YmDebug.h"

// A step that fails is logged and passed, with an empty result: the chain goes on.
template <class T>
Task<T> Safely(Task<T> step) {
    try {
        if constexpr (std::is_same_v<T, Nothing>) co_await step;
        else co_return co_await step;
    } catch (const std::exception& error) { YmDebug::LogError("a step has failed: {}", error.what()); }
    if constexpr (!std::is_same_v<T, Nothing>) co_return T{};
}

// The same, and it goes on when its waiter is stopped: for what stands on the screen and must leave it again.
inline Task<> Detached(Task<> step) {
    Completion<> ended;
    Go([step, ended]() mutable -> Task<> {
        co_await Safely(step);
        ended.Set();
    }).Forget();
    co_await ended;
}
