#pragma once
#include "engine/core/Object.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

// Thrown at the wait of a task that is stopped: nested tasks unwind, guards let go, the root swallows it.
struct TaskStopped {};

// A suspended task, as whoever will wake it holds it. Waking twice, or after a stop, does nothing.
class Parked : public std::enable_shared_from_this<Parked> {
public:
    void Wake();
    void Stop();
    bool Waits() const { return bool(m_Task); }
    bool Stopped() const { return m_Stopped; }
    static void StopAll(); // whoever waits anywhere

private:
    friend class Wait;
    void Park(std::coroutine_handle<> task);
    std::coroutine_handle<> m_Task;
    bool m_Stopped = false;
    Parked *m_Before = nullptr, *m_After = nullptr; // all who wait
};

// Where a task stands, for those who stop it.
struct TaskPlace {
    std::shared_ptr<Parked> parked; // at a wait of the engine
    TaskPlace* awaited = nullptr;   // or at another task
    bool stopping = false;          // its next wait throws
    void Stop();
};

// A wait of the engine. `park` hands the task to whoever will wake it.
class [[nodiscard]] Wait {
public:
    using Park = std::function<void(const std::shared_ptr<Parked>&)>;
    Wait() = default; // none: goes on at once
    explicit Wait(Park park) : m_Park(std::move(park)) {}

    bool await_ready() const { return !m_Park; }
    template <class Promise>
    [[gnu::noinline]] void await_suspend(std::coroutine_handle<Promise> task) {
        auto parked = m_Parked = std::make_shared<Parked>();
        parked->Park(task);
        TaskPlace& place = task.promise();
        place.parked = parked;
        if (place.stopping) parked->Stop();
        else Leave(parked);
    }
    void await_resume() const {
        if (m_Parked && m_Parked->Stopped()) throw TaskStopped{};
    }

private:
    void Leave(const std::shared_ptr<Parked>& parked);
    Park m_Park;
    std::shared_ptr<Parked> m_Parked;
};

Wait NextFrame();
Wait Seconds(float seconds);                 // of game time: scaled, and standing still while the game is paused
Wait Milliseconds(int milliseconds);         // of real time; 0 goes on at once
Wait EndOfFrame();                           // after drawing
Wait Until(std::function<bool()> condition); // asked once a frame

struct Nothing {};

void LogTaskError(const std::exception_ptr& error);

template <class T>
struct TaskOutcome {
    std::coroutine_handle<> waiter;
    TaskPlace* place = nullptr; // while it runs
    std::exception_ptr error;
    std::optional<T> value;
    bool heard = false; // somebody awaited it and so learns of the error
    ~TaskOutcome() {
        if (error && !heard) LogTaskError(error);
    }
};

template <class T>
struct TaskReturns {
    std::shared_ptr<TaskOutcome<T>> outcome = std::make_shared<TaskOutcome<T>>();
    template <class U>
    void return_value(U&& value) {
        outcome->value.emplace(std::forward<U>(value));
    }
};
template <>
struct TaskReturns<Nothing> {
    std::shared_ptr<TaskOutcome<Nothing>> outcome = std::make_shared<TaskOutcome<Nothing>>();
    void return_void() { outcome->value.emplace(); }
};

// A member function's task keeps its object's memory until it ends.
struct KeepsItsObject {
    Ref<const Object> self;
    KeepsItsObject() = default;
    template <class First, class... Rest>
    explicit KeepsItsObject(First& first, Rest&&...) {
        if constexpr (std::is_base_of_v<Object, std::remove_const_t<First>>) self = Ref<const Object>(&first);
    }
    template <class First, class... Rest>
        requires(!std::is_lvalue_reference_v<First>)
    explicit KeepsItsObject(First&&, Rest&&...) {}
};

// A coroutine on the main thread. It runs at once up to its first real wait and goes on whatever becomes of nodes.
// An error that nobody awaits is logged. A lambda's captures die with the lambda: start such a task with `Go`.
template <class T = Nothing>
class [[nodiscard]] Task {
public:
    struct Promise : KeepsItsObject, TaskPlace, TaskReturns<T> {
        using KeepsItsObject::KeepsItsObject;
        using TaskReturns<T>::outcome;

        Task get_return_object() {
            outcome->place = this;
            return Task(outcome);
        }
        std::suspend_never initial_suspend() { return {}; }
        auto final_suspend() noexcept {
            struct Hand { // the frame is freed first, then whoever waited goes on
                std::shared_ptr<TaskOutcome<T>> outcome;
                bool await_ready() noexcept { return false; }
                // Inlined, its variables would lie in the frame that it frees. So above in Wait.
                [[gnu::noinline]] void await_suspend(std::coroutine_handle<> self) noexcept {
                    auto kept = outcome;
                    kept->place = nullptr;
                    self.destroy();
                    if (kept->waiter) kept->waiter.resume();
                }
                void await_resume() noexcept {}
            };
            return Hand{outcome};
        }
        void unhandled_exception() { outcome->error = std::current_exception(); }
    };
    using promise_type = Promise;

    bool Done() const { return m_Outcome->value || m_Outcome->error; }
    void Forget() && {} // started and not awaited

    bool await_ready() const { return Done(); }
    template <class Waiter>
    void await_suspend(std::coroutine_handle<Waiter> waiter) {
        TaskPlace& place = waiter.promise();
        TaskPlace* awaited = m_Outcome->place;
        m_Outcome->waiter = waiter;
        m_Waiter = &place;
        place.parked = nullptr;
        place.awaited = awaited;
        if (place.stopping) awaited->Stop();
    }
    T await_resume() {
        if (m_Waiter) m_Waiter->awaited = nullptr;
        m_Outcome->heard = true;
        if (m_Outcome->error) std::rethrow_exception(m_Outcome->error);
        return std::move(*m_Outcome->value);
    }

private:
    friend class Routine;
    explicit Task(std::shared_ptr<TaskOutcome<T>> outcome) : m_Outcome(std::move(outcome)) {}
    std::shared_ptr<TaskOutcome<T>> m_Outcome;
    TaskPlace* m_Waiter = nullptr;
};

// A running task that can be stopped. Components start them with StartRoutine.
class Routine {
public:
    Routine() = default;
    explicit Routine(Task<> task) : m_Outcome(std::move(task.m_Outcome)) {}
    bool Running() const { return m_Outcome && m_Outcome->place; }
    void Stop() {
        if (auto outcome = m_Outcome; outcome && outcome->place) outcome->place->Stop();
    }

private:
    std::shared_ptr<TaskOutcome<Nothing>> m_Outcome;
};

// An end that somebody else reports. Copies share it; the first report counts.
template <class T = Nothing>
class Completion {
    struct State {
        std::optional<T> value;
        std::vector<std::shared_ptr<Parked>> waiting;
    };
    std::shared_ptr<State> m_State = std::make_shared<State>();

public:
    bool Set(T value = {}) {
        if (m_State->value) return false;
        auto state = m_State;
        state->value = std::move(value);
        for (auto& parked : std::exchange(state->waiting, {})) parked->Wake();
        return true;
    }
    bool Done() const { return m_State->value.has_value(); }

    struct Awaiter : Wait {
        std::shared_ptr<State> state;
        Awaiter(Wait wait, std::shared_ptr<State> state) : Wait(std::move(wait)), state(std::move(state)) {}
        T await_resume() const {
            Wait::await_resume();
            return *state->value;
        }
    };
    Awaiter operator co_await() const {
        if (Done()) return {Wait(), m_State};
        return {Wait([state = m_State](const std::shared_ptr<Parked>& parked) { state->waiting.push_back(parked); }), m_State};
    }
};

// Starts a lambda that is a task, and keeps its captures while it runs: Go([=, this]() -> Task<> { ... });
template <class F>
std::invoke_result_t<F> Go(F start) {
    if constexpr (std::is_same_v<std::invoke_result_t<F>, Task<>>) co_await start();
    else co_return co_await start();
}

// Runs `work` on a worker; the awaiting task goes on in the main thread, in a later frame.
// On the stepped clock that is always the next frame. `work` must not touch nodes.
Wait OnWorker(std::function<void()> work);

template <class F>
auto InBackground(F work) -> Task<std::conditional_t<std::is_void_v<std::invoke_result_t<F>>, Nothing, std::invoke_result_t<F>>> {
    using Result = std::invoke_result_t<F>;
    struct Job { // outlives the task, which may be stopped meanwhile
        F work;
        std::exception_ptr error;
        std::optional<std::conditional_t<std::is_void_v<Result>, Nothing, Result>> result;
    };
    auto job = std::make_shared<Job>(Job{std::move(work), nullptr, std::nullopt});
    co_await OnWorker([job] {
        try {
            if constexpr (std::is_void_v<Result>) job->work();
            else job->result.emplace(job->work());
        } catch (...) { job->error = std::current_exception(); }
    });
    if (job->error) std::rethrow_exception(job->error);
    if constexpr (!std::is_void_v<Result>) co_return std::move(*job->result);
}
