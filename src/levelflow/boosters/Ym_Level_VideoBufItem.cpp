#include "levelflow/boosters/Ym_Level_VideoBufItem.h"

#include "engine/layout/Image.h"
#include "engine/layout/Layout.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmGameObject.h"
#include "level/display/Ym_FightFlyAni.h"
#include "levelflow/boosters/Ym_FightUserData.h"
#include "ui/sound/YmKitchenSoundsManager.h"

void Ym_Level_VideoBufItem::OnCheckBufItem(const LevelStart& level) {
    Bind(*GetNode());
    OnHideBufItem();
    for (int item : Ym_FightUserData::Instance().GetLevelBufItems(level)) InitItem(item).Find("shown")->SetActive(true);
}

void Ym_Level_VideoBufItem::OnHideBufItem() { YmGameObjectExtensions::RemoveChildren(*GetNode(), m_TimeLimiteIcon->Name()); }

Node& Ym_Level_VideoBufItem::InitItem(int item) {
    Node& icon = *Copy(*m_TimeLimiteIcon, GetNode());
    int picture = Ym_FightUserData::GetItemIconId(item);
    icon.Find("shown/icon")->Get<Image>()->SetPicture(m_PopSprites->GetSpriteByName(std::to_string(picture)));
    icon.SetName(std::to_string(item));
    icon.SetSiblingIndex(0);
    icon.SetActive(true);
    return icon;
}

void Ym_Level_VideoBufItem::ShowNewBufItenAnimation(int item, Node& drawn) {
    Ref<Node> icon(&InitItem(item));
    Layout::Now(*GetNode());
    Node* flier = Copy(drawn, GetNode()->Parent());
    flier->SetWorldPosition(drawn.WorldPosition());
    auto* flight = flier->Add<Ym_FightFlyAni>();
    flight->SetTarget(*icon, drawn.WorldPosition(), drawn.WorldPosition(), 2);
    flight->SetCompletedTrigger([icon] {
        if (!icon) return;
        icon->Find("shown")->SetActive(true);
        icon->Get<Animator>()->Play("TimeLimiteIconScale");
        YmKitchenSoundsManager::Play(Sound::ItemLands);
    });
}
