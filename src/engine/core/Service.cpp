#include "engine/core/Service.h"

namespace {
std::vector<std::function<void()>>& Clears() {
    static std::vector<std::function<void()>> clears;
    return clears;
}
} // namespace

void Instances::OnClear(std::function<void()> clear) { Clears().push_back(std::move(clear)); }

void Instances::Clear() {
    while (!Clears().empty()) { // one that goes may ask for another
        auto clear = std::move(Clears().back());
        Clears().pop_back();
        clear();
    }
}
