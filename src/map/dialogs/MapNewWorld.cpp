#include "map/dialogs/MapNewWorld.h"

#include "ui/words/YmLanguageManager.h"

void MapNewWorld::Awake() {
    Bind(*GetNode());
    if (_btnNewWorld) _btnNewWorld->m_TouchedCallback = WhileAlive(*this, [this] { OnNewWorldBtnClicked(); });
    Own(YmLanguageManager::Instance().Delegate().Add([this] { UpdateView(); }));
    UpdateView();
}

void MapNewWorld::UpdateView() {
    bool chinese = YmLanguageManager::Instance().IsChinese();
    if (titleCN) titleCN->SetActive(chinese);
    if (titleEN) titleEN->SetActive(!chinese);
}

void MapNewWorld::OnNewWorldBtnClicked() {
    if (auto call = _clickCallback) call();
}
