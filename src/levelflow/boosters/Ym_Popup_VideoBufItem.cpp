#include "levelflow/boosters/Ym_Popup_VideoBufItem.h"

#include "foundation/scene/YmAnimatorExt.h"
#include "levelflow/boosters/Ym_FightUserData.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void Ym_Popup_VideoBufItem::SetIcon(int item) {
    m_icon->SetPicture(m_PopSprites->GetSpriteByName(std::to_string(Ym_FightUserData::GetItemIconId(item))));
}

Task<bool> Ym_Popup_VideoBufItem::Show(int item) {
    Bind(*GetNode());
    SetIcon(Ym_FightUserData::RandomItemBeforeShuffle());
    m_AnimationTrigger->EventDelegate = [this, item] {
        SetIcon(item);
        YmKitchenSoundsManager::Play(Sound::FreeGift);
    };
    GetNode()->SetActive(true);
    co_return Running() && co_await YmAnimatorExt::PlayAsync(*m_Animation, "addranditem_in");
}

Task<> Ym_Popup_VideoBufItem::Hide() {
    if (Running()) co_await YmAnimatorExt::PlayAsync(*m_Animation, "addranditem_out");
    GetNode()->SetActive(false);
}
