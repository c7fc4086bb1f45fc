#pragma once
#include "ui/messages/OperationLoading.h"

// Waits for `work` behind the waiting sign. When that gives up, the work is stopped, so that a late answer does nothing,
// and the result is the empty one: false.
template <class T>
Task<T> Patiently(int textId, Task<T> work) {
    Completion<T> end;
    Subscription sign = OperationLoading::ShowPatiently(textId, [end]() mutable { end.Set(); });
    Routine runs([](Task<T> work, Completion<T> end) -> Task<> { end.Set(co_await work); }(std::move(work), end));
    T result = co_await end;
    runs.Stop();
    co_return result;
}
