/*
 * Shows the buttons only where the configuration allows debug views, and does nothing on a tap
 * while no PiggyJar service exists.
 */
#include "app/developer/GM_PiggyBank.h"

#include "economy/services/PiggyJar.h"
#include "foundation/tables/YmGameConfigManager.h"

void GM_PiggyBank::Awake() {
    Bind(*GetNode());
    GetNode()->SetActive(YmGameConfigManager::Instance().CanShowDebugView());
}

void GM_PiggyBank::Add(int diamonds) {
    auto* jar = Service<PiggyJar>::Get();
    if (!jar) return;
    jar->IncreaseDiamond(diamonds);
    jar->UpdateView();
}
