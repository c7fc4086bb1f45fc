/*
 * Declares the purchase dialog and its rows; a row keeps its own copy of the product, so a later
 * click doesn't depend on the object given to SetData.
 */
#pragma once
#include "economy/services/Store.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

// The place for trying out purchases.
class GM_IAP final : public YmUIDialog {
    DIALOG(GM_IAP, "Assets/Kitchen/UI_Pub/Prefab/GM/GM_IAP.prefab")
public:
    void Remove() { OnDestory(); }
};

// A row of it: a product and its price.
class GM_IapItem final : public Component, public Bound {
    COMPONENT(GM_IapItem)
public:
    using Callback = std::function<void(const Store::Product&)>;

    // Replaces product and callback together, so a row can be filled again. The callback may be
    // empty.
    void SetData(const Store::Product& cfg, Callback clickCallback);
    void OnItemClick();

    void Awake() override { AssignNodes(); }

private:
    Store::Product _cfg;
    Callback _itemClickCallback;
    bool _bNodeAssigned = false;
    Child<Text> _text{this, "Text"}, _prictText{this, "priceText"};
    Tap _btn{this, "", &GM_IapItem::OnItemClick};

    void AssignNodes();
};
