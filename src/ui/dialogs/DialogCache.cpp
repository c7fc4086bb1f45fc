/*
 * Keeps dialogs by the name of their class until they are shown again, and makes some in advance.
 * A dialog made in advance is initialised and then sent through the manager's closing path, as if
 * it had been open.
 */
#include "ui/dialogs/DialogCache.h"

#include "engine/core/Service.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/dialogs/YmUIRootObject.h"

DialogCache::Kept& DialogCache::All() { return Instances::Of<Kept>(); }

void DialogCache::AddCachedDialog(YmUIDialog& dialog) { All()[dialog.Key()].emplace_back(&dialog); }

Ref<YmUIDialog> DialogCache::GetCachedDialog(const DialogClass& type) {
    auto kept = All().find(type.name);
    Ref<YmUIDialog> dialog;
    // Skips references whose dialog is gone. The emptied list stays in the map, so contains()
    // still knows that the class was here.
    while (!dialog && kept != All().end() && !kept->second.empty()) {
        dialog = kept->second.back().Get();
        kept->second.pop_back();
    }
    return dialog;
}

void DialogCache::CachedDialog(const DialogClass& type, Node& node) {
    if (All().contains(type.name)) return;
    Ref<YmUIDialog> dialog(type.create());
    dialog->Init(&node);
    YmUIDialogManager::OnCloseDialog(*dialog); // it lets the back key go, and comes here
}

Task<> DialogCache::LoadDialogBackground(const DialogClass& type, std::string asset) {
    if (All().contains(type.name)) co_return;
    Ref<Template> prefab = co_await YmGameResManager::LoadPrefab(std::move(asset));
    // Asked again, because another dialog of the class may have come during the load.
    if (prefab && !All().contains(type.name)) CachedDialog(type, InstantiateAsleep(*prefab, YmUIRootObject::Instance().GetNode()));
}

Node& DialogCache::InstantiateAsleep(Template& prefab, Node* parent) {
    // Under an inactive parent the copy can't wake. It is switched off itself before it moves to
    // the real parent.
    Ref<Node> aside(Node::New("opening", parent));
    aside->SetActive(false);
    Node* node = prefab.Instantiate(aside.Get());
    node->SetActive(false);
    node->SetParent(parent, false);
    aside->Destroy();
    return *node;
}
