#include "levelflow/pause/Ym_Popup_LostItem.h"

#include "engine/core/Log.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/TextId.h"

static const TextId LeaveTitle{9301048}, OfferTitle{9305202};

Task<bool> Ym_Popup_LostItem::Open(std::string asset, std::function<void(Ym_Popup_LostItem&)> fill) {
    if (co_await YmUIDialogManager::ShowDialog<Ym_Popup_LostItem>(fill, asset)) co_return true;
    Log::Error("弹窗加载失败！");
    co_return false;
}

Task<bool> Ym_Popup_LostItem::Show(Ym_ActFightConfirmType moment, LevelStakes::Items items) {
    if (items.empty()) co_return false;
    co_return co_await Open(std::string(Templates()[0]), [&](Ym_Popup_LostItem& popup) {
        popup.m_level_text->OnSetLanCfgId(moment == Ym_ActFightConfirmType::Pause ? LeaveTitle : OfferTitle);
        LevelStakes::ShowItems(items, *popup.m_ItemPrefab, *popup.m_InDetail);
    });
}

Task<bool> Ym_Popup_LostItem::ShowProgress(std::string warning) { return Open(std::move(warning), {}); }

void Ym_Popup_LostItem::OnShow() {
    BareDialog::OnShow();
    OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    const bool restarts = LevelRestart::Possible();
    m_btn_close->SetActive(restarts);
    m_btn_continue->SetActive(!restarts);
    m_Restart.ShowButtons(restarts, *m_btn_continue_ad, *m_btn_replay);
}

bool Ym_Popup_LostItem::OnEscapePressed() {
    OnBtn_btn_continue();
    return true;
}

void Ym_Popup_LostItem::OnBtn_btn_quit() {
    OnSetButtonsEnable(false);
    OnClose(QuitLevel);
}
