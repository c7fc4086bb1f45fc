#include "levelflow/boosters/Ym_Com_ItemBuyAni.h"

#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"

constexpr int AboveThePopups = 100;

void Ym_Com_ItemBuyAni::SetIcon(Picture* icon) {
    auto* canvas = GetNode()->Add<Canvas>();
    canvas->m_OwnOrder = true;
    canvas->m_SortingLayer = SortingLayer::UI;
    canvas->m_SortingOrder = AboveThePopups;
    auto* image = GetNode()->Add<Image>();
    image->m_Touch = false;
    image->SetPicture(icon);
    image->SetNativeSize();
}

void Ym_Com_ItemBuyAni::FlyTo(glm::vec2 start, Node& target, float speed) {
    GetNode()->SetWorldPosition(start);
    SetTarget(target, start, start, speed);
    const glm::vec2 size = GetNode()->WorldScale();
    SetScale(size, 0.6f * size, 1.5f * size);
}
