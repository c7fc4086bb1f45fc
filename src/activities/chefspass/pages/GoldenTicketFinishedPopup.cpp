#include "activities/chefspass/pages/GoldenTicketFinishedPopup.h"

#include "activities/chefspass/GoldenTicketManager.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "ui/words/TextId.h"

static const TextId Leftovers{9304032}, FromLastPass{9304033}, AllIsWon{9615219};

Task<> GoldenTicketFinishedPopup::Show() {
    auto fill = [](GoldenTicketFinishedPopup& popup) {
        popup.m_Settles = Pass().OwesCards();
        if (!popup.m_Settles) popup.m_Words->OnSetLanCfgId(AllIsWon);
    };
    auto popup = co_await YmUIDialogManager::ShowDialog<GoldenTicketFinishedPopup>(fill, Pass().Key("GoldenTicketFinished"));
    co_await PopupBase::Through(popup);
    if (popup.Raw() && popup->m_Leftovers) co_await *popup->m_Leftovers;
}

void GoldenTicketFinishedPopup::OnOKBtnClicked() {
    if (Closing()) return;
    const auto receipt = m_Settles ? Pass().Settle() : std::nullopt;
    OnClose([this, receipt] {
        if (!receipt) return;
        m_Leftovers = CommonRewardDialog::ShowReward(*receipt, {.title = Leftovers(), .subTitle = FromLastPass()});
    });
}
