/*
 * Runs the profile dialog and offers it to other code as the ProfilePages service. Opening it
 * loads the pictures of all rows, then UpdateView builds the grid for the current tab and taps the
 * cell in use. That tap, like a player's, goes from the cell through its callback to
 * OnItemClicked, which sets the selection, the preview and the button. The button then saves an
 * unlocked row or buys a locked one, and both ways end in a redraw of what has changed.
 */
#include "app/profile/AvatarItem.h"
#include "app/profile/UserAvatarItem.h"
#include "app/services/ProfilePages.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/services/Store.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Template.h"
#include "engine/text/TextBox.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/looks/YmUIGray.h"
#include "ui/messages/FloatTips.h"
#include "ui/ScreenLessons.h"
#include "ui/touch/YmUISelectButton.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "ui/words/YmUILangText.h"
#include "userdata/profile/AvatarDataManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

using Way = Enum_AvatarConfig_UnlockType;
const TextId Save{9130004}, Unlock{9100105}, Saved{9130007}, TooFewCoins{9306005};
const AssetKey diamondIcon("Assets/Kitchen/UI_Pub/Sprites/icon/diamond_icon.png");
constexpr int Columns = 4, ProfileLesson = 610;
constexpr float Margin = 15;
AvatarDataManager& Profile() { return AvatarDataManager::Instance(); }

// Gives a price in one currency: coins for a row unlocked by coins, diamonds for every other row.
// It doesn't tell whether the row is for sale at all, so callers check isCurrencyLock first.
Price PriceOf(const AvatarConfig& row) {
    return row.UnlockType_enum == Way::金币解锁 ? Price{.coins = row.coin} : Price{.diamonds = row.diamon};
}

// Builds the text for a lock that money doesn't open. For a level lock the part before the dash is
// filled in, so "12-3" gives "12", and a level without a dash is used whole. If formatting fails
// the hint is empty.
std::string HintOf(const AvatarConfig& row) {
    auto& texts = YmLanguageManager::Instance();
    std::string what =
        row.UnlockType_enum == Way::关卡解锁 ? row.level.substr(0, row.level.find('-')) : texts.GetLanString(row.descrption2);
    return Format(texts.GetLanString(row.descrption1), what).value_or("");
}

// The profile: a grid of avatars or of frames to choose from or to buy, a preview, and the name.
class UIPopupAvatar final : public BareDialog {
    DIALOG(UIPopupAvatar, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_avatar.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<UIPopupAvatar>().Forget(); }

    void Init(Node* node) override {
        YmUIDialog::Init(node);
        _selectAvatar->SetSelectedChangedHandle([this](auto&, bool) { OnSelectChanged(Type::头像); });
        _selectFrame->SetSelectedChangedHandle([this](auto&, bool) { OnSelectChanged(Type::头像框); });
        // On the CN channel the name can't be edited: the box takes no touches and the pencil is
        // hidden.
        const bool writable = !YmGameConfigManager::Instance().IsChannelCN();
        _inputField->m_Touch = writable;
        _editImageNode->SetActive(writable);
        Own(_inputField->m_OnEnded.Add([this](const std::string& name) { OnEndEdit(name); }));
    }

    Task<> OnLoadRes(bool comesBack) override {
        // When the dialog comes back, its grid is left as it is and nothing is loaded again.
        if (comesBack) co_return;
        std::vector<Task<Ref<Picture>>> pictures; // side by side
        for (const AvatarConfig& row : Profile().AvatarConfigs())
            pictures.push_back(YmAsyncLoader::LoadAssetAsync<Picture>(AvatarConfig::PictureOf(row.id)));
        for (auto& picture : pictures) co_await picture;
        // The dialog may have been closed during the loads, so it is checked before its nodes are
        // touched.
        if (Alive()) UpdateView();
    }

    void OnShowed() override {
        YmUIDialog::OnShowed();
        ScreenLessons::Teach(ProfileLesson, {_guideNode.Get()}).Forget();
    }
    void OnClosed() override {
        UserAvatarItem::UpdateAll(); // what was looked at is new no more
        YmUIDialog::OnClosed();
    }

private:
    using Type = Enum_AvatarConfig_Type;
    Type _displayType = Type::头像;
    Ref<AvatarItem> selectedItem;

    Child<YmUISelectButton> _selectAvatar{this, "Bg/tabs/avatars"}, _selectFrame{this, "Bg/tabs/frames"};
    Child<ScrollView> m_Grid{this, "Bg/well/grid"};
    Child<Node> avatarContent{this, "Bg/well/grid/Viewport/Content"}, m_Cell{this, "Bg/cell"};
    Child<UserAvatarItem> _currentUserAvatarItem{this, "Bg/preview"};
    Child<TextBox> _inputField{this, "Bg/name"};
    Child<Node> _editImageNode{this, "Bg/name/pencil"}, _guideNode{this, "Bg/well"};
    Child<YmUIButton> _btnSave{this, "Bg/btn_save"};
    Child<YmUILangText> _saveText{this, "Bg/btn_save/Text"}, _costText{this, "Bg/price/Text"};
    Child<Node> _priceNode{this, "Bg/price"};
    Child<Image> _lockCurrencyIcon{this, "Bg/price/icon"};
    Tap m_OnRandom{this, "Bg/btn_random", &UIPopupAvatar::OnBtnRandom, {.quick = true}};
    Tap m_OnSave{this, "Bg/btn_save", &UIPopupAvatar::OnBtnSave};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopupAvatar::OnCloseBtnClicked};

    void OnSelectChanged(Type type) {
        // The exchange stores the new tab and returns the old one. A different tab redraws the
        // view; the same one falls through and is switched on again.
        if (std::exchange(_displayType, type) != type) return UpdateView();
        (type == Type::头像 ? _selectAvatar : _selectFrame)->SetSelect(true); // a tab can't be switched off
    }

    // Rebuilds the whole view, so the old cells go first or they would stay under the new ones.
    // The name box also goes back to the stored name.
    void UpdateView() {
        YmGameObjectExtensions::RemoveChildren(*avatarContent);
        UserAvatarItem::UpdateAll();
        _inputField->SetText(Profile().GetUserName());
        _selectAvatar->SetSelect(_displayType == Type::头像);
        _selectFrame->SetSelect(_displayType == Type::头像框);

        const glm::vec2 size = m_Cell->Size();
        int count = 0;
        for (const AvatarConfig* row : Profile().GetAvailableConfigsByType(_displayType)) {
            Node* cell = Copy(*m_Cell, avatarContent);
            cell->SetName(std::to_string(row->id));
            cell->SetActive(true);
            Rect place = cell->GetRect();
            // Places the cell by its centre, filling rows from the left and downwards. With cells
            // of 100 by 120, count 5 is column 1 of row 1: x = 1.5 * 100 + 15 = 165 and y = -15 -
            // 1.5 * 120 = -195.
            place.position = {(float(count % Columns) + 0.5f) * size.x + Margin, -Margin - (float(count / Columns) + 0.5f) * size.y};
            cell->SetRect(place);
            ++count;
            AvatarItem& item = *cell->Get<AvatarItem>();
            // Has to be set before the tap a few lines down, which calls it at once.
            item.OnItemClickCallback = [this](AvatarItem& tapped) { OnItemClicked(tapped); };
            item.UpdateItem(*row);
            // A tap made by code, so the row in use gets its selection, preview and button state
            // in the same way as one the player picks.
            if (row->id == Profile().GetSelectedAvatarId() || row->id == Profile().GetSelectedAvatarFrameId()) item.OnItemClicked();
        }
        // The division rounds up to whole rows: 9 cells give (9 + 3) / 4 = 3 rows, and 8 give 2.
        avatarContent->SetSize({avatarContent->Size().x, size.y * float((count + Columns - 1) / Columns) + Margin});
        m_Grid->SetOffset({0, 0});
    }

    void OnItemClicked(AvatarItem& item) {
        if (selectedItem) selectedItem->SetSelected(false);
        // Stored before UpdateBtnSave, which reads selectedItem without a check.
        selectedItem = Ref<AvatarItem>(&item);
        item.SetSelected(true);
        UpdateBtnSave();

        const AvatarConfig& row = item.Config();
        if (_displayType == Type::头像) _currentUserAvatarItem->UpdateTempAvatar(row.id);
        else _currentUserAvatarItem->UpdateTempAvatarFrame(row.id);
        // Rows with a price get no hint, as the price beside the button tells enough.
        if (!row.IsUnlocked() && !row.isCurrencyLock()) FloatTipsBlack::ShowTips(HintOf(row));
    }

    // Three cases: an unlocked row can be saved, a row with a price can be bought, and a row
    // locked in another way leaves the button grey and disabled.
    void UpdateBtnSave() {
        const AvatarConfig& row = selectedItem->Config();
        const bool owned = row.IsUnlocked(), forSale = !owned && row.isCurrencyLock();
        _saveText->OnSetLanCfgId(owned ? Save : Unlock);
        _btnSave->SetEnable(owned || forSale);
        owned || forSale ? YmUIGray::RemoveGray(_btnSave->GetNode()) : YmUIGray::SetGray(_btnSave->GetNode());
        _priceNode->SetActive(forSale);
        if (!forSale) return;

        const Price price = PriceOf(row);
        // PriceOf fills just one of the two amounts, so their sum is the number to show in either
        // currency.
        _costText->SetText(std::to_string(price.coins + price.diamonds));
        if (!price.coins) SetSprite(_lockCurrencyIcon, diamondIcon);
        else if (auto* bar = Service<BalanceBar>::Get()) _lockCurrencyIcon->SetPicture(bar->GetWorldCoinIcon(0));
    }

    void OnBtnSave() {
        if (!selectedItem) return;
        const AvatarConfig& row = selectedItem->Config();
        // Buying doesn't put the item on; choosing it takes a save of its own.
        if (!row.IsUnlocked()) return Buy(row).Forget();
        if (row.Type_enum == Type::头像) Profile().SetSelectedAvatarId(row.id);
        else Profile().SetSelectedAvatarFrameId(row.id);
        FloatTips::ShowTips(Saved());
        UserAvatarItem::UpdateAll();
    }

    // A receipt means the purchase went through, and the grid is redrawn after the reward dialog.
    // Without one, a coin price ends in a tip and a diamond price in the store's offer.
    Task<> Buy(const AvatarConfig& row) {
        if (!row.isCurrencyLock()) co_return;
        const Price price = PriceOf(row);
        if (auto receipt = Booking::Buy("avatar", price, {.avatars = {row.id}})) {
            co_await CommonRewardDialog::ShowReward(*receipt);
            if (Alive()) UpdateView();
        } else if (price.coins) FloatTips::ShowTips(TooFewCoins());
        else Store::OfferDiamonds();
    }

    void OnEndEdit(const std::string& userName) {
        Profile().SetUserName(userName);
        // An emptied box is filled again with the name the profile holds, so it never stays blank.
        if (userName.empty()) _inputField->SetText(Profile().GetUserName());
    }
    void OnBtnRandom() { _inputField->SetText(Profile().DrawUserName()); }
};

struct Pages final : ProfilePages {
    void ShowAvatars() override { UIPopupAvatar::Show(); }
    void UpdateAvatars() override { UserAvatarItem::UpdateAll(); }
};

// Callers go through the service, so the dialog's class can stay inside this namespace.
const AtGameStart pages([] { Service<ProfilePages>::Set(&Instances::Of<Pages>()); });

} // namespace
