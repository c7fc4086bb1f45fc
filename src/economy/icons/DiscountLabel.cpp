#include "economy/icons/DiscountLabel.h"

#include "engine/scene/Node.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "ui/words/YmUILangText.h"

static const TextId Discount{9606000};

float DiscountLabel::NumberFor(float percentOff) {
    return YmLanguageManager::Instance().IsChinese() ? (100 - percentOff) / 10 : percentOff;
}

void DiscountLabel::Awake() {
    Own(YmLanguageManager::Instance().Delegate().Add([this] { UpdateDiscount(); }));
    UpdateDiscount();
}

void DiscountLabel::SetDiscount(float percentOff) {
    m_Discount = percentOff;
    UpdateDiscount();
}

void DiscountLabel::UpdateDiscount() {
    auto* words = GetNode()->GetOrAdd<YmUILangText>();
    if (!words->LanCfgId()) words->OnSetLanCfgId(Discount); // a template may have words of its own around the number
    words->OnSetText(NumberFor(m_Discount));
}
