/*
 * Fills a row with a product and hands that product to the callback on a click.
 */
#include "app/developer/GM_IAP.h"

#include <fmt/format.h>

void GM_IapItem::AssignNodes() {
    // SetData may come before Awake; the flag lets whichever is first bind, once.
    if (!std::exchange(_bNodeAssigned, true)) Bind(*GetNode());
}

void GM_IapItem::SetData(const Store::Product& cfg, Callback clickCallback) {
    AssignNodes();
    _cfg = cfg;
    _itemClickCallback = std::move(clickCallback);
    _text->SetText(cfg.description);
    _prictText->SetText(fmt::format("{}", cfg.price));
}

void GM_IapItem::OnItemClick() {
    if (_itemClickCallback) _itemClickCallback(_cfg);
}
