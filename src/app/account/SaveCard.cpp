#include "app/account/SaveCard.h"

#include "platform/phone/YmBaseSDKManager.h"
#include "ui/widgets/BalanceBar.h"
#include "ui/words/TextId.h"

static const TextId ThisPhone{9609516}, TheCloud{9609517}, Unreadable{9310010}, Level{9301001};

void SaveCard::Show(const YmRemoteStorage::Summary& summary, CloudCopy::Where where) {
    Bind(*GetNode());
    const bool local = where == CloudCopy::Where::Local;
    m_Phone->SetActive(local);
    m_Cloud->SetActive(!local);
    m_TextWhere->OnSetLanCfgId(local ? ThisPhone : TheCloud);

    const AccountData data = summary.value_or(AccountData{.worldNameId = Unreadable, .globalLevel = 1, .starNum = 1, .coinWorld = 1});
    m_TextTitle->OnSetLanCfgId(data.worldNameId);
    m_TextLevel->SetText(Level(data.globalLevel, data.starNum));
    m_Stars->SetText(std::to_string(data.allStars));
    m_TextDiamond->SetText(std::to_string(data.dimaond));
    m_TextCoin->SetText(std::to_string(data.coin));
    if (auto* bar = Service<BalanceBar>::Get()) m_CoinIcon->SetPicture(bar->GetWorldCoinIcon(data.coinWorld));
}

void AccountLogo::Awake() {
    Bind(*GetNode());
    const bool apple = YmBaseSDKManager::Instance().GetAccountType() == YmBaseSDKManager::AccountType::Apple;
    m_Facebook->SetActive(!apple);
    m_Apple->SetActive(apple);
}
