/*
 * Two kinds of two-state button. A tap that reaches OnTouched flips the state through SetSelect,
 * which stores it and puts the matching look on the node's Image, if it has one; then the handler
 * hears the new state. SetSelect alone tells nobody.
 */
#include "ui/touch/YmUISelectButton.h"

#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"

void YmUISelectButton::Describe(Fields& f) {
    YmUIButton::Describe(f);
    f("normal", &NormalSpriteFrame), f("selected", &SelectSpriteFrame);
    f("select", &select);
}

void YmUISelectButton::SetSelect(bool value) {
    select = value;
    if (Image* image = GetNode()->Get<Image>()) {
        image->m_Picture = select ? SelectSpriteFrame : NormalSpriteFrame;
        image->SetNativeSize();
    }
}

void YmUISelectButton::OnTouched() {
    SetSelect(!select);
    // Calls a copy, so the handler may set another one while it runs.
    if (auto handle = OnSelectedChangedHandle) handle(*this, select);
}

void YmUISelectButtonDefault::Describe(Fields& f) {
    YmUIButton::Describe(f);
    f("normal", &NormalColor), f("selected", &SelectColor);
    f("select", &select);
}

void YmUISelectButtonDefault::SetSelect(bool value) {
    select = value;
    if (Image* image = GetNode()->Get<Image>()) image->m_Colour = select ? SelectColor : NormalColor;
}

void YmUISelectButtonDefault::OnTouched() {
    SetSelect(!select);
    if (auto handle = OnSelectedChangedHandle) handle(select);
}
