#include "platform/phone/PhoneScreen.h"

#include "platform/phone/LocalPhone.h"
#include "ui/dialogs/YmUIRootObject.h"

Node* PhoneScreen::Parent() { return YmUIRootObject::Instance().GetNode(); } // scenes may change below it

void PhoneScreen::Awake() {
    Bind(*GetNode());
    m_Cover = LocalPhone::Instance().Cover();
}
