#include "ui/dialogs/YmUIRootObject.h"

#include "engine/core/Service.h"
#include "engine/draw/Camera.h"
#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"

static const AssetKey rootTemplate("Assets/Kitchen/UI_Pub/Prefab/ui_root.prefab"), dim("Assets/Kitchen/UI_Pub/kit/dim.png"),
    spinner("Assets/Kitchen/UI_Pub/kit/spinner.png");

YmUIRootObject& YmUIRootObject::Instance() {
    auto& root = Instances::Of<Ref<YmUIRootObject>>();
    if (!root) {
        Ref<Template> made = Template::Read(rootTemplate);
        made->Prepare().Forget(); // it has nothing to wait for
        Node* node = made->Instantiate();
        node->SetName("ui_root");
        node->SetKept(true);
        root = Ref<YmUIRootObject>(node->Get<YmUIRootObject>());
        YmGameResManager::SetSprite(*node->Find("mask/dim")->Get<Image>(), dim);
        YmGameResManager::SetSprite(*node->Find("loading/spinner")->Get<Image>(), spinner);
    }
    return *root;
}

Camera& YmUIRootObject::GetCamera() const { return *m_UICamera->Get<Camera>(); }

void YmUIRootObject::Describe(Fields& f) {
    f("camera", &m_UICamera), f("dialogs", &m_DialogParentObj), f("mask", &m_DialogMaskObj), f("loading", &m_DialogLoadingObj);
}
void YmUIRootObject::Awake() { YmUIDialogManager::SetRoot(m_DialogParentObj.Get(), m_DialogMaskObj.Get(), m_DialogLoadingObj.Get()); }
void YmUIRootObject::Update() { YmUIDialogManager::OnUpdate(Time::Delta()); }
