#include "economy/services/Store.h"

#include "ui/messages/FloatTips.h"
#include "ui/words/YmLanguageManager.h"

void Store::OfferDiamonds() {
    constexpr int TooFewDiamonds = 9601000;
    if (auto* store = Service<Store>::Get()) store->OpenShop();
    else FloatTips::ShowTips(YmLanguageManager::Instance().GetLanString(TooFewDiamonds));
}
