#include "engine/layout/Mask.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void Mask::Describe(Fields& f) { f("radius", &m_Radius); }

void Mask::Enter(DrawScope& scope) {
    m_Clip = Clip::Make(GetNode()->World(), GetNode()->Area(), m_Radius);
    scope.clip = Narrow(scope, m_Clip);
}
