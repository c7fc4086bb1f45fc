/*
 * Tells the balance bar to show no currency, if there is a bar.
 */
#include "ui/BalanceBar.h"

#include "engine/Service.h"

void BalanceBar::ShowNothing() {
    if (auto* bar = Service<BalanceBar>::Get()) bar->Show(CurrencyType::NONE, false, 4);
}
