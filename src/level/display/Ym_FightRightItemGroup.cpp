#include "level/display/Ym_FightRightItemGroup.h"

#include "engine/core/Service.h"
#include "engine/draw/Screen.h"
#include "engine/layout/Canvas.h"
#include "foundation/scene/YmRectTransformExtensions.h"
#include "level/control/LevelFlow.h"
#include "level/control/Ym_FightManager.h"
#include "level/rules/Ym_CustomerPosCfg.h"
#include "ui/widgets/OffsetNode.h"
#include "userdata/player/GUserData.h"

void Ym_FightRightItem::Init(int item) {
    m_Item = item;
    _FreeUse = false;
    Bind(*GetNode());
    OnUpdateUI();
}

void Ym_FightRightItem::OnUpdateUI() {
    int count = std::max(0, GUserData::Instance().GetItemCount(GUserData::Item(m_Item)));
    m_free->SetActive(_FreeUse);
    m_num_text->SetText(std::to_string(count));
    m_num_text->GetNode()->SetActive(!_FreeUse && count > 0);
    m_num_bg->SetActive(!_FreeUse && count > 0);
    m_plus_icon->SetActive(!_FreeUse && count == 0);
}

void Ym_FightRightItem::SetFreeUse(bool freeuse) {
    _FreeUse = freeuse;
    OnUpdateUI();
}

Task<> Ym_FightRightItem::OnBtn_props_icon() {
    if (_FreeUse || GUserData::Instance().GetItemCount(GUserData::Item(m_Item)) > 0) co_return Use(_FreeUse);
    if (auto* flow = Service<LevelFlow>::Get()) co_await flow->OfferItem(m_Item);
    if (Alive()) OnUpdateUI();
}

void Ym_FightRightItem::Use(bool freeuse) {
    Ym_FightManager::Instance().OnUseItem(*this, freeuse);
    OnUpdateUI();
}

// ---------------------------------------------------------------- the column

void Ym_FightRightItemGroup::Init(Node* btnPause) {
    Bind(*GetNode());
    m_BtnPause = btnPause;
    OnUpdateUI();
}

void Ym_FightRightItemGroup::OnUpdateUI() {
    using Item = GUserData::Item;
    struct Place {
        Node* holder;
        Ym_FightRightItem* button;
        Item item;
    };
    for (auto& place :
         {Place{m_props1_ani, m_props1, Item::糖果}, {m_props2_ani, m_props2, Item::小蛋糕}, {m_props3_ani, m_props3, Item::魔法棒}}) {
        place.button->Init(int(place.item));
        place.holder->SetActive(GUserData::IsItemUnlock(place.item));
    }
}

void Ym_FightRightItemGroup::OnUpdateOrientation(const Ym_CustomerPosCfg& layout) {
    if (Screen::GetOrientation() == Screen::Orientation::Portrait) return; // it is being turned
    float notch = NotchHeight::Get() * GetNode()->FindUp<Canvas>()->GetNode()->Size().x / float(Screen::Size().x);
    bool right = Screen::GetOrientation() == Screen::Orientation::LandscapeRight;
    YmEngineExt::SetUI_Pos(*m_Ani, right ? EdgeX - notch : EdgeX, layout.ItemRightY);
    YmEngineExt::SetUI_Y(*GetNode(), layout.ItemRightY);
    GetNode()->SetScale({layout.ItemRightScale, layout.ItemRightScale, 1});
    if (m_BtnPause) YmEngineExt::SetUI_X(*m_BtnPause, right ? EdgeX : EdgeX + notch);
}
