#include "ui/dialogs/GlobalEventInterrupter.h"

#include "engine/scene/Scene.h"

GlobalEventInterrupter* GlobalEventInterrupter::Instance() { return Scene::Find<GlobalEventInterrupter>(Search::All); }
void GlobalEventInterrupter::StarInterruptEvent() { GetNode()->SetActive(true); }
void GlobalEventInterrupter::StopInterruptEvent() { GetNode()->SetActive(false); }
bool GlobalEventInterrupter::IsEventInterrupted() const { return GetNode()->ActiveInTree(); }
