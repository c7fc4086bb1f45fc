#include "economy/services/Store.h"

#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

static const TextId TooFewDiamonds{9601000};

void Store::OfferDiamonds() {
    if (auto* store = Service<Store>::Get()) store->OpenShop();
    else FloatTips::ShowTips(TooFewDiamonds());
}
