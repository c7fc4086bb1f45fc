#include "platform/phone/PhoneScreen.h"

#include "engine/draw/Afterimage.h"
#include "platform/phone/LocalPhone.h"
#include "ui/dialogs/YmUIRootObject.h"

Node* PhoneScreen::Parent() { return YmUIRootObject::Instance().GetNode(); } // scenes may change below it

void PhoneScreen::Awake() {
    Bind(*GetNode());
    m_Cover = LocalPhone::Instance().Cover();
}

void PhoneScreen::Close() {
    Node* sheet = GetNode()->Find("sheet");
    Afterimage::Leave(sheet ? *GetNode()->Find("ground") : *GetNode(), Afterimage::Way::Fades);
    if (sheet) Afterimage::Leave(*sheet, Afterimage::Way::Sinks);
    GetNode()->Destroy();
}
