#include "ui/dialogs/GlobalEventInterrupter.h"

#include "engine/scene/Node.h"
#include "ui/dialogs/YmUIRootObject.h"

GlobalEventInterrupter* GlobalEventInterrupter::Instance() {
    return YmUIRootObject::Instance().GetNode()->FindIn<GlobalEventInterrupter>(Search::All);
}
void GlobalEventInterrupter::StarInterruptEvent() { GetNode()->SetActive(true); }
void GlobalEventInterrupter::StopInterruptEvent() { GetNode()->SetActive(false); }
bool GlobalEventInterrupter::IsEventInterrupted() const { return GetNode()->ActiveInTree(); }
