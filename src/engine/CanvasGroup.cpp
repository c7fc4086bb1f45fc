#include "engine/CanvasGroup.h"

#include "engine/Fields.h"

void CanvasGroup::Describe(Fields& f) {
    f("alpha", &m_Alpha);
    f("touch", &m_Touch);
}
