#pragma once
#include <cmath>
#include <functional>
#include <vector>

// Waits that decide something in a level. They count whole ticks, whatever pictures do meanwhile, and stand still while it is held.
class LevelWaits {
public:
    static constexpr float Tick = 1 / 60.f;

    void After(float seconds, std::function<void()> call) {
        m_Waits.push_back({std::max(1, int(std::lround(seconds / Tick))), std::move(call)});
    }
    void Step() {
        std::vector<std::function<void()>> due; // they may start new waits
        for (auto& wait : m_Waits)
            if (--wait.ticks <= 0) due.push_back(std::move(wait.call));
        std::erase_if(m_Waits, [](auto& wait) { return wait.ticks <= 0; });
        for (auto& call : due) call();
    }
    void Clear() { m_Waits.clear(); }

private:
    struct Wait {
        int ticks;
        std::function<void()> call;
    };
    std::vector<Wait> m_Waits;
};
