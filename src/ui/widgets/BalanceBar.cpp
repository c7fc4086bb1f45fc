/*
 * Asks the registered bar to show no currency; without a bar nothing happens.
 */
#include "ui/widgets/BalanceBar.h"

#include "engine/core/Service.h"

void BalanceBar::ShowNothing() {
    if (auto* bar = Service<BalanceBar>::Get()) bar->Show(CurrencyType::NONE, false, 4);
}
