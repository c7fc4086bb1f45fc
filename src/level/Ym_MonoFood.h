#pragma once
#include "engine/Component.h"

#include <vector>

class Ym_Food;

// The view of a food in a slot.
class Ym_MonoFood final : public Component {
    COMPONENT(Ym_MonoFood)
public:
    int Id = 0;
    bool Stackable = false; // more of the same food pile up on it
    int StackCount = 1;
    Ym_Food* m_Food = nullptr;

    void Describe(Fields& f) override;
    void Init(const std::vector<int>& sides);
    void Show(int count, bool pop, bool effect);
    void PlayEffect(std::string_view name);
};
