#pragma once
#include "engine/frame/Frame.h"
#include "engine/frame/Task.h"

#include <stdexcept>

// Steps frames until the task is through, and gives its result or throws its error. One that hangs fails the test.
template <class T>
T Await(Task<T> task) {
    constexpr int MostFrames = 60'000; // with a window, pictures take frames to load
    for (int frame = 0; frame < MostFrames && !task.Done(); ++frame) Frame::Step();
    if (!task.Done()) throw std::runtime_error("the task hangs");
    return task.await_resume();
}

// Calls when the task has ended, with what it gave.
template <class T, class F>
void OnEnd(Task<T> task, F call) {
    Go([=]() mutable -> Task<> {
        if constexpr (std::is_same_v<T, Nothing>) co_await task, call();
        else call(co_await task);
    }).Forget();
}
