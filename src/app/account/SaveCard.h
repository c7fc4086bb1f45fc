#pragma once
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"
#include "userdata/cloud/YmRemoteStorage.h"

// One save at a glance: where it lies, its world, level, stars, diamonds and coins. The kit's <save-card/>.
class SaveCard final : public Component, public Bound {
    COMPONENT(SaveCard)
public:
    void Show(const YmRemoteStorage::Summary& summary, CloudCopy::Where where);

private:
    Child<Node> m_Phone{this, "phone"}, m_Cloud{this, "cloud"};
    Child<YmUILangText> m_TextWhere{this, "where"}, m_TextTitle{this, "well/world"}, m_TextLevel{this, "well/level"},
        m_Stars{this, "well/stars/Text"};
    Child<YmUILangText> m_TextDiamond{this, "diamonds/Text"}, m_TextCoin{this, "coins/Text"};
    Child<Image> m_CoinIcon{this, "coins/icon"};
};

// The sign of the account's network.
class AccountLogo final : public Component, public Bound {
    COMPONENT(AccountLogo)
public:
    void Awake() override;

private:
    Child<Node> m_Facebook{this, "facebook"}, m_Apple{this, "apple"};
};
