#include "engine/layout/CanvasGroup.h"

#include "engine/scene/Fields.h"

void CanvasGroup::Describe(Fields& f) {
    f("alpha", &m_Alpha);
    f("touch", &m_Touch);
}
