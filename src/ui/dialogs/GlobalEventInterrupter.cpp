/*
 * Counts the requests to block input and keeps its node active while the count is above zero.
 */
#include "ui/dialogs/GlobalEventInterrupter.h"

#include "engine/scene/Node.h"
#include "ui/dialogs/Turn.h"
#include "ui/dialogs/YmUIRootObject.h"

GlobalEventInterrupter* GlobalEventInterrupter::Instance() {
    return YmUIRootObject::Instance().GetNode()->FindIn<GlobalEventInterrupter>(Search::All);
}
void GlobalEventInterrupter::StarInterruptEvent() { GetNode()->SetActive(++m_Running); }
// After two starts the first stop leaves 1, the second 0.
void GlobalEventInterrupter::StopInterruptEvent() { GetNode()->SetActive(m_Running = std::max(0, m_Running - 1)); }
bool GlobalEventInterrupter::IsEventInterrupted() const { return m_Running || Turn::Holds(); }
