#include "levelflow/boosters/Ym_Com_ItemBuyAni.h"

#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "foundation/core/YmBezier.h"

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
    m_Target = &target;
    m_StartPos = start;
    m_Speed = speed;
    GetNode()->SetWorldPosition(start);
}

void Ym_Com_ItemBuyAni::Update() {
    m_Tick = std::min(1.f, m_Tick + Time::Delta() * m_Speed);
    GetNode()->SetWorldPosition(YmBezier::Bezier4(m_StartPos, m_StartPos, m_StartPos, glm::vec2(m_Target->WorldPosition()), m_Tick));
    GetNode()->SetScale(YmBezier::Bezier4(1.f, 1.5f, 1.5f, 0.6f, m_Tick));
    if (m_Tick < 1) return;
    if (m_OnCompletedCallback) m_OnCompletedCallback();
    GetNode()->Destroy();
}
