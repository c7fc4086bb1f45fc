#include "ui/dialogs/YmUIRootObject.h"

#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "ui/dialogs/YmUIDialogManager.h"

void YmUIRootObject::Describe(Fields& f) {
    f("dialogs", &m_DialogParentObj), f("mask", &m_DialogMaskObj), f("loading", &m_DialogLoadingObj);
}
void YmUIRootObject::Awake() { YmUIDialogManager::SetRoot(m_DialogParentObj.Get(), m_DialogMaskObj.Get(), m_DialogLoadingObj.Get()); }
void YmUIRootObject::Update() { YmUIDialogManager::OnUpdate(Time::Delta()); }
