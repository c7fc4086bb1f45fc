#pragma once
#include "economy/booking/Reward.h"
#include "map/dialogs/KeysDialog.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

struct MapKitchenConfig;

// Introduces a restaurant with its gifts. With enough keys, closing it in any way takes them; the caller then unlocks it.
// Without a restaurant it says that one is still closed.
class KitchenUnlockDialog final : public KeysDialog {
    DIALOG(KitchenUnlockDialog, "Assets/Kitchen/UI_Pub/Prefab/kitchen_lock_popup.prefab")
public:
    static Task<> Show(const MapKitchenConfig* kitchenConfig); // until it has closed

    Task<> OnLoadRes(bool resume) override;
    void OnStart() override { UpdateView(); }
    void OnShowed() override;
    void OnClose(std::function<void()> completed = {}) override;

private:
    const MapKitchenConfig* _kitchenConfig = nullptr;
    std::vector<Ref<PropsItem>> _awardItems;
    Ref<Node> m_CoinCell;

    Child<Node> _prefabItem{this, "PropsItem_Right"}, _awardContent{this, "Bg/award"};
    Child<Node> _btnEnter{this, "Bg/btn_enter"}, _btnOk{this, "Bg/btn_ok"};
    Child<Node> _decscriptionText{this, "Bg/decscription"}, _awardText{this, "Bg/award_Text"}, _newKitchenNode{this, "Bg/new"};
    Child<Image> _kitchenPic{this, "Bg/content/pic"};
    Child<YmUILangText> _titleText{this, "Bg/title/Text"};
    Tap m_OnEnter{this, {"Bg/btn_enter", "Bg/btn_ok"}, &KitchenUnlockDialog::OnCloseBtnClicked};

    void UpdateView();
    void LayoutAward();
    void CheckWorld2CoinGuide();
    PropsItem& AddCell();
    std::optional<Receipt> BookAward() const; // none: it was taken before
    Task<> ShowCollecting(Receipt receipt, std::function<void()> completed);
};
