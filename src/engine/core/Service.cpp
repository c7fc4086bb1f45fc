#include "engine/core/Service.h"

namespace {
std::vector<std::function<void()>>& Clears() {
    static std::vector<std::function<void()>> clears;
    return clears;
}
} // namespace

// Once for each slot: a service that comes and goes with each level asks each time.
void Instances::OnClear(std::function<void()> clear) {
    std::erase_if(Clears(), [&](auto& older) { return &older.target_type() == &clear.target_type(); });
    Clears().push_back(std::move(clear));
}

void Instances::Clear() {
    while (!Clears().empty()) { // one that goes may ask for another
        auto clear = std::move(Clears().back());
        Clears().pop_back();
        clear();
    }
}
