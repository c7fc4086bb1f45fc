/*
 * Gives a badge the picture for its combo and lets the node destroy itself afterwards.
 */
#include "level/customers/Combo.h"

#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void Combo::Describe(Fields& f) { f("combo3", &m_Combo3), f("combo4", &m_Combo4), f("combo5", &m_Combo5); }

void Combo::ShowCombo(int combo) {
    const Ref<Picture>* numbers[] = {&m_Combo3, &m_Combo4, &m_Combo5};
    if (combo < 3 || combo > 5) return GetNode()->Destroy();
    // A combo of 4 takes index 1, m_Combo4.
    GetNode()->GetOrAdd<Image>()->m_Picture = *numbers[combo - 3];
    GetNode()->Destroy(1.4f); // its clip is over
}
