#pragma once
#include <functional>
#include <memory>
#include <utility>
#include <vector>

// A listener, timer or pending callback of somebody's. It ends when this goes.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> end) : m_End(std::move(end)) {}
    Subscription(Subscription&& other) noexcept : m_End(std::exchange(other.m_End, nullptr)) {}
    Subscription& operator=(Subscription&& other) noexcept {
        if (this != &other) {
            End();
            m_End = std::exchange(other.m_End, nullptr);
        }
        return *this;
    }
    ~Subscription() { End(); }

    void End() {
        if (auto end = std::exchange(m_End, nullptr)) end();
    }
    explicit operator bool() const { return bool(m_End); }

private:
    std::function<void()> m_End;
};

// Logs what a callback throws, so that one failing listener or hook stops nobody else.
void LogCurrentException(std::string_view where);

template <class F>
bool Safely(std::string_view where, F&& call) {
    try {
        call();
        return true;
    } catch (...) {
        LogCurrentException(where);
        return false;
    }
}

// Those who want to hear of something. They may come and go while they are being called; newcomers hear the next call.
template <class... Args>
class Listeners {
public:
    using Callback = std::function<void(Args...)>;

    Subscription Add(Callback callback) {
        auto entry = std::make_shared<Callback>(std::move(callback));
        m_List->push_back(entry);
        return Subscription([list = std::weak_ptr(m_List), entry] {
            *entry = nullptr;
            if (auto alive = list.lock()) std::erase(*alive, entry);
        });
    }
    void Call(Args... args) const {
        if (m_List->empty()) return;
        for (auto entries = *m_List; auto& entry : entries) {
            if (!*entry) continue;
            auto callback = *entry; // it may remove itself while it runs
            Safely("listener", [&] { callback(args...); });
        }
    }
    bool Empty() const { return m_List->empty(); }
    void Clear() {
        for (auto& entry : std::exchange(*m_List, {})) *entry = nullptr;
    }

private:
    using List = std::vector<std::shared_ptr<Callback>>;
    std::shared_ptr<List> m_List = std::make_shared<List>();
};
