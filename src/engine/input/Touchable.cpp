#include "engine/input/Touchable.h"

namespace {
std::vector<Touchable*>& List() {
    static std::vector<Touchable*> list;
    return list;
}
} // namespace

const std::vector<Touchable*>& Touchable::All() { return List(); }

Touchable::Touchable() : m_Index(List().size()) { List().push_back(this); }

Touchable::~Touchable() {
    List()[m_Index] = List().back();
    List()[m_Index]->m_Index = m_Index;
    List().pop_back();
}
