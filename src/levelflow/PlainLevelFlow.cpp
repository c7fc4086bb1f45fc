/*
 * Shows the single level panel and a simple cover. Show passes the moment into the panel, whose
 * OnStart reads it; m_Cover links ShowCover to HideCover.
 */
#include "levelflow/PlainLevelFlow.h"

#include "engine/core/Service.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/YmUIDialogManager.h"

static const AssetKey coverTemplate("Assets/Kitchen/KitchenFight/Cover.prefab");

PlainLevelFlow::PlainLevelFlow() { Service<LevelFlow>::Set(this); }

bool PlainLevelFlow::IsAnyDialogShow() { return YmUIDialogManager::IsAnyDialogShow(); }

Task<bool> PlainLevelFlow::Show(LevelPanel::Moment moment) {
    co_return bool(co_await YmUIDialogManager::ShowDialog<LevelPanel>([moment](LevelPanel& panel) { panel.m_Moment = moment; }));
}

Task<> PlainLevelFlow::ShowCover() {
    if (m_Cover) co_return;
    Ref<Template> cover = co_await Assets::Load<Template>(coverTemplate);
    m_Cover = cover->Instantiate();
    m_Cover->SetKept(true);
    co_await EndOfFrame(); // one sees it before the work begins
}

void PlainLevelFlow::HideCover() {
    if (!m_Cover) return;
    m_Cover->Find("cover")->Get<Animator>()->Play("leaves");
    // The member is emptied at once, while the old cover lives on for 0.25 s to play its
    // animation, so a new ShowCover needn't wait for it.
    std::exchange(m_Cover, nullptr)->Destroy(0.25f);
}
