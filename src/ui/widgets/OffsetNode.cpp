#include "ui/widgets/OffsetNode.h"

#include "engine/core/Service.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmDebug.h"

float NotchHeight::Get() {
    auto* phone = Service<NotchHeight>::Get();
    return phone ? phone->GetNotchHeight() : Screen::Notch();
}

void OffsetNode::Start() {
    _orignalAnchorMin = GetNode()->GetRect().anchorMin;
    _orignalAnchorMax = GetNode()->GetRect().anchorMax;
    UpdateNodeOffset();
}

void OffsetNode::UpdateNodeOffset() {
    m_Notch = NotchHeight::Get();
    m_Width = Screen::Size().x;
    _orientation = Screen::GetOrientation();
    YmDebug::Log("GetNotchHeight---->{}", m_Notch);
    Rect rect = GetNode()->GetRect();
    if (_orientation == Screen::Orientation::LandscapeLeft) {
        rect.anchorMin.x = m_Notch / m_Width;
        rect.anchorMax = _orignalAnchorMax;
    } else {
        rect.anchorMax.x = 1 - m_Notch / m_Width;
        rect.anchorMin = _orignalAnchorMin;
    }
    GetNode()->SetRect(rect);
}

void OffsetNode::Update() {
    if (Screen::GetOrientation() != _orientation || NotchHeight::Get() != m_Notch || Screen::Size().x != m_Width) UpdateNodeOffset();
}
