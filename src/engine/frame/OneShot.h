#pragma once
#include "engine/core/Subscription.h"

#include <memory>
#include <string>

void RescueAtEndOfFrame(std::string step, std::function<void()> call);

// A completion that must be called exactly once, whatever fails on the way. Copies share the one call.
// When the last copy goes without it, the call is made at the end of the frame, with empty arguments, and logged.
template <class... Args>
class OneShot {
public:
    OneShot() = default;
    OneShot(std::string step, std::function<void(Args...)> call) : m_Call(std::make_shared<Pending>(std::move(step), std::move(call))) {}

    void operator()(Args... args) const {
        if (!m_Call) return;
        if (auto call = std::exchange(m_Call->call, nullptr)) call(std::forward<Args>(args)...);
    }
    bool Pends() const { return m_Call && m_Call->call; }
    explicit operator bool() const { return Pends(); }

private:
    struct Pending {
        std::string step;
        std::function<void(Args...)> call;
        Pending(std::string step, std::function<void(Args...)> call) : step(std::move(step)), call(std::move(call)) {}
        ~Pending() {
            if (call) RescueAtEndOfFrame(std::move(step), [call = std::move(call)] { call(std::decay_t<Args>{}...); });
        }
    };
    std::shared_ptr<Pending> m_Call;
};
