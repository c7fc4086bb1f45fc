/*
 * Opens a web page by joining a configured host with a fixed path, or shows a message when the
 * host is empty.
 */
#include "app/links/YmURL.h"

#include "engine/files/Web.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

static const TextId NoConnection{9100026}, TryLater{9100090}, Ok{9100004};

// The first part is a key for Web::Host, not an address. The paths begin with a slash because Open
// adds none.
const YmURL YmURL::PRIVACY{"site", "/privacy/cn/privacy.html"};
const YmURL YmURL::PROTOCOL{"site", "/privacy/cn/userprotocol.html"};
const YmURL YmURL::KIDS_PRIVACY{"site", "/privacy/cn/kids_privacy.html"};
const YmURL YmURL::KIDS_PROTOCOL{"site", "/privacy/cn/kids_user_protocol.html"};
const YmURL YmURL::ICP{"icp", "/"};

void YmURL::Open() const {
    std::string address = Web::Host(host);
    if (address.empty()) CharacterMessageTips::ShowMessage(NoConnection, TryLater, Ok, 0);
    else YmBaseSDKManager::Instance().showWebsite(address + path);
}
