#include "ui/YmUIRootObject.h"

#include "engine/Fields.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "ui/YmUIDialogManager.h"

void YmUIRootObject::Describe(Fields& f) { f("dialogs", &m_DialogParentObj), f("mask", &m_DialogMaskObj), f("loading", &m_DialogLoadingObj); }
void YmUIRootObject::Awake() { YmUIDialogManager::SetRoot(m_DialogParentObj.Get(), m_DialogMaskObj.Get(), m_DialogLoadingObj.Get()); }
void YmUIRootObject::Update() { YmUIDialogManager::OnUpdate(Time::Delta()); }
