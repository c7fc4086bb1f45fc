/*
 * Moves one side anchor of a node in by the notch's share of the screen width. Start keeps the
 * original anchors for this, and Update repeats it when orientation or width changes.
 */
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
    const float notch = NotchHeight::Get(); // asks the phone
    m_Width = Screen::Size().x;
    _orientation = Screen::GetOrientation();
    YmDebug::Log("GetNotchHeight---->{}", notch);
    Rect rect = GetNode()->GetRect();
    // A notch of 100 on a width of 2000 gives a left anchor of 0.05, or a right one of 0.95. The
    // other edge gets its original back, or the offset from before a turn would stay.
    if (_orientation == Screen::Orientation::LandscapeLeft) {
        rect.anchorMin.x = notch / m_Width;
        rect.anchorMax = _orignalAnchorMax;
    } else {
        rect.anchorMax.x = 1 - notch / m_Width;
        rect.anchorMin = _orignalAnchorMin;
    }
    GetNode()->SetRect(rect);
}

void OffsetNode::Update() {
    if (Screen::GetOrientation() != _orientation || Screen::Size().x != m_Width) UpdateNodeOffset();
}
