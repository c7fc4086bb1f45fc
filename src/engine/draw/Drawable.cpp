#include "engine/draw/Drawable.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

const Clip* ScopeChanger::Narrow(const DrawScope& scope, Clip& own) {
    if (scope.clip) own = own.And(*scope.clip);
    return &own;
}

Box Renderer::WorldBox() const { return GetNode()->World().Around(Area()); }

DrawOrder Renderer::OrderIn(const DrawScope&) const { return {m_SortingLayer, m_SortingOrder, GetNode()->World().z}; }

void Renderer::Describe(Fields& f) {
    f("sortingLayer", &m_SortingLayer);
    f("order", &m_SortingOrder);
}
