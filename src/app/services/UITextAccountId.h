#pragma once
#include "engine/scene/Node.h"
#include "ui/words/YmUILangText.h"

// Shows the account's id in the text of its node, the same in every language.
class UITextAccountId final : public Component {
    COMPONENT(UITextAccountId)
public:
    void SetUserId(const std::string& userId) {
        if (auto* text = GetNode()->Get<YmUILangText>()) text->SetText(userId);
    }
};
