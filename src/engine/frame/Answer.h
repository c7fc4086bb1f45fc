#pragma once
#include "engine/frame/OneShot.h"
#include "engine/frame/Task.h"

// Waits for a step that answers by a callback. One that loses its callback counts as answered.
//     co_await Answer("the gift", [](auto done) { GiftDialog::Show(done); });
inline Task<> Answer(std::string step, std::function<void(std::function<void()>)> start) {
    Completion<> answered;
    start(OneShot<>(std::move(step), [answered]() mutable { answered.Set(); }));
    co_await answered;
}
