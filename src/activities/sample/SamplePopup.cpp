#include "activities/sample/SamplePopup.h"

#include "activities/sample/SampleSave.h"
#include "economy/calendar/PopupManager.h"

void SamplePopup::OnDataAssigned() {
    auto& save = SampleSave::Instance();
    m_Berries->SetText(fmt::format("{} / {}", save.Berries(), SampleSave::BerriesForTheGift));
    m_Play->SetActive(!save.OwesGift());
    m_Get->SetActive(save.OwesGift());
}

void SamplePopup::OnGet() {
    // A round that is over needs no mark, which would hide the next one.
    auto endRound = [this, runs = Config->IsAvailable()] { runs ? Config->SetActivityFinished() : SampleSave::Instance().SetBerries(0); };
    auto receipt = Booking::Give("picnic", {.diamonds = 5}, endRound);
    if (!receipt) return;
    OnClose();
    ShowGoods(*receipt);
    PopupManager::Instance().TurnRounds(); // the next round may have waited for this
    PopupEntry::RebuildIcons();
}
