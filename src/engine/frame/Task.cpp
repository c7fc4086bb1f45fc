#include "engine/frame/Task.h"

#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/Time.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <queue>
#include <thread>

namespace {
Parked* firstParked = nullptr;
}

void Parked::Park(std::coroutine_handle<> task) {
    m_Task = task;
    m_After = firstParked;
    if (m_After) m_After->m_Before = this;
    firstParked = this;
}

void Parked::Wake() {
    if (!m_Task) return;
    (m_Before ? m_Before->m_After : firstParked) = m_After;
    if (m_After) m_After->m_Before = m_Before;
    m_Before = m_After = nullptr;
    std::exchange(m_Task, nullptr).resume();
}

void Parked::StopAll() {
    while (firstParked) firstParked->shared_from_this()->Stop();
}

void Parked::Stop() {
    if (!m_Task) return;
    m_Stopped = true;
    Wake();
}

void TaskPlace::Stop() {
    TaskPlace* deepest = this;
    for (;; deepest = deepest->awaited) {
        deepest->stopping = true;
        if (!deepest->awaited) break;
    }
    if (auto wait = deepest->parked) wait->Stop(); // else it runs right now, and its next wait throws
}

void LogCurrentException(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& error) { Log::Error("{}: {}", where, error.what()); } catch (const TaskStopped&) {
    } catch (...) { Log::Error("{}: an error without a text", where); }
}

void LogTaskError(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (...) { LogCurrentException("task"); }
}

namespace {

using Waiting = std::shared_ptr<Parked>;

struct Timed {
    double due;
    std::uint64_t number; // those due together go on in order
    Waiting parked;
    std::int64_t frame = Frame::Number(); // in which it was asked for: it ends in a later one
    bool operator<(const Timed& other) const { return due != other.due ? due > other.due : number > other.number; }
};

struct Job {
    std::function<void()> work;
    Waiting parked;
    bool done = false;
    bool here = false; // done in the main thread, when it is due
};

struct Scheduler {
    std::vector<Timed> next;
    std::vector<Waiting> end;
    std::priority_queue<Timed> scaled, real;
    std::vector<std::pair<std::function<bool()>, Waiting>> conditions;
    std::uint64_t number = 0;
};
Scheduler scheduler;

void WakeOrPutOff(const std::vector<Timed>& due) {
    for (auto& wait : due) {
        if (wait.frame < Frame::Number()) wait.parked->Wake();
        else scheduler.next.push_back(wait);
    }
}

void WakeDue(std::priority_queue<Timed>& queue, double now) {
    std::vector<Timed> due;
    for (; !queue.empty() && queue.top().due <= now + 1e-9; queue.pop()) due.push_back(queue.top());
    WakeOrPutOff(due);
}

// A few threads that decode, read and fetch. They start with the first job.
class Workers {
public:
    void Give(std::shared_ptr<Job> job) {
        std::lock_guard lock(m_Mutex);
        if (m_Threads.empty())
            for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency(), 2u, 6u); ++i)
                m_Threads.emplace_back([this] { Work(); });
        m_Jobs.push_back(std::move(job));
        m_Wake.notify_one();
    }
    void WaitFor(const Job& job) {
        std::unique_lock lock(m_Mutex);
        m_Done.wait(lock, [&] { return job.done; });
    }
    bool IsDone(const Job& job, double withinSeconds = 0) {
        std::unique_lock lock(m_Mutex);
        return job.done ||
               (withinSeconds > 0 && m_Done.wait_for(lock, std::chrono::duration<double>(withinSeconds), [&] { return job.done; }));
    }
    ~Workers() {
        {
            std::lock_guard lock(m_Mutex);
            m_Quits = true;
            m_Jobs.clear();
        }
        m_Wake.notify_all();
        for (auto& thread : m_Threads) thread.join();
    }

private:
    void Work() {
        std::unique_lock lock(m_Mutex);
        while (true) {
            m_Wake.wait(lock, [&] { return m_Quits || !m_Jobs.empty(); });
            if (m_Quits) return;
            auto job = std::move(m_Jobs.front());
            m_Jobs.pop_front();
            lock.unlock();
            job->work();
            lock.lock();
            job->done = true;
            m_Done.notify_all();
        }
    }
    std::mutex m_Mutex;
    std::condition_variable m_Wake, m_Done;
    std::deque<std::shared_ptr<Job>> m_Jobs;
    std::vector<std::thread> m_Threads;
    bool m_Quits = false;
};

std::vector<std::shared_ptr<Job>> jobs; // in the order in which they were given
bool workersWhenStepped = false;

Workers& TheWorkers() {
    static Workers workers;
    return workers;
}

} // namespace

void Wait::Leave(const Waiting& parked) {
    auto park = std::move(m_Park); // the wait may end, and go, inside the call
    park(parked);
}

Wait NextFrame() {
    return Wait([](const Waiting& parked) { scheduler.next.push_back({0, 0, parked}); });
}
Wait EndOfFrame() {
    return Wait([](const Waiting& parked) { scheduler.end.push_back(parked); });
}
Wait Seconds(float seconds) {
    if (seconds <= 0) return NextFrame();
    return Wait([seconds](const Waiting& parked) { scheduler.scaled.push({Time::Now() + seconds, ++scheduler.number, parked}); });
}
Wait Milliseconds(int milliseconds) {
    if (milliseconds <= 0) return Wait();
    return Wait([milliseconds](const Waiting& parked) {
        scheduler.real.push({Time::RealSeconds() + milliseconds / 1000.0, ++scheduler.number, parked});
    });
}
Wait Until(std::function<bool()> condition) {
    if (condition()) return Wait();
    return Wait([condition = std::move(condition)](const Waiting& parked) { scheduler.conditions.emplace_back(condition, parked); });
}
Wait OnWorker(std::function<void()> work) {
    return Wait([work = std::move(work)](const Waiting& parked) {
        auto job = std::make_shared<Job>(Job{work, parked});
        jobs.push_back(job);
        // The stepped clock would wait for the worker anyway, and on a busy machine waking one takes longer than its work.
        job->here = Time::Stepped() && !workersWhenStepped;
        if (!job->here) TheWorkers().Give(std::move(job));
    });
}

void Tasks::UseWorkersWhenStepped(bool use) { workersWhenStepped = use; }

static void WakeDoneJobs() {
    for (auto given = std::exchange(jobs, {}); auto& job : given) {
        if (job->here) job->work();
        else if (Time::Stepped()) TheWorkers().WaitFor(*job);
        if (job->here || TheWorkers().IsDone(*job)) job->parked->Wake();
        else jobs.push_back(job);
    }
}

void Tasks::WakeAnswered() {
    constexpr double Patience = 0.006; // seconds of a frame
    const double end = Time::RealSeconds() + Patience;
    WakeDoneJobs();
    if (Time::Stepped()) return;
    // One load leads to the next. With a frame for each, a popup would come a third of a second after its tap.
    while (!jobs.empty() && Time::RealSeconds() < end && TheWorkers().IsDone(*jobs.back(), end - Time::RealSeconds())) WakeDoneJobs();
}

void Tasks::WakeDue() {
    auto next = std::exchange(scheduler.next, {});
    ::WakeDue(scheduler.scaled, Time::Now());
    ::WakeDue(scheduler.real, Time::RealSeconds());
    WakeOrPutOff(next);
    for (auto conditions = std::exchange(scheduler.conditions, {}); auto& [condition, parked] : conditions) {
        if (!parked->Waits()) continue;
        bool met = true; // a condition that fails ends its wait
        Safely("condition", [&] { met = condition(); });
        if (met) parked->Wake();
        else scheduler.conditions.emplace_back(std::move(condition), parked);
    }
}

void Tasks::WakeAtEnd() {
    for (auto end = std::exchange(scheduler.end, {}); auto& parked : end) parked->Wake();
}

void Tasks::StopAll() {
    Parked::StopAll();
    for (auto& job : std::exchange(jobs, {}))
        if (!job->here) TheWorkers().WaitFor(*job);
    scheduler = {};
}
