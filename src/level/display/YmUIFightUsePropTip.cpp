#include "level/display/YmUIFightUsePropTip.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void YmUIFightUsePropTip::Describe(Fields& f) { f("icons", &m_ItemIconList), f("icon", &m_ItemIcon); }

void YmUIFightUsePropTip::ShowItemUse(int itemId) {
    YmKitchenSoundsManager::Play(Sound::SecondChance);
    auto* tip = Scene::Find<YmUIFightUsePropTip>(Search::All);
    if (!tip) return;
    tip->UpdateItemIcon(itemId);
    tip->Show();
}

void YmUIFightUsePropTip::UpdateItemIcon(int itemId) {
    m_ItemId = itemId;
    auto named = [file = fmt::format("/{}.png", m_ItemId)](auto& picture) { return picture && picture->Key().ends_with(file); };
    if (auto found = std::ranges::find_if(m_ItemIconList, named); found != m_ItemIconList.end() && m_ItemIcon)
        m_ItemIcon->SetPicture(found->Get());
}

void YmUIFightUsePropTip::Show() {
    GetNode()->SetActive(true);
    StopRoutines();
    StartRoutine(HideLater());
}

Task<> YmUIFightUsePropTip::HideLater() {
    co_await Milliseconds(3000);
    GetNode()->SetActive(false);
}
