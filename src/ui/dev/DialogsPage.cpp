#include "engine/dev/Gallery.h"
#include "engine/frame/Frame.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/messages/CommonIntroduceTips.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessagePopup.h"
#include "ui/messages/MessageTips.h"
#include "ui/messages/OperationLoading.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"

namespace {

const TextId NoticeTitle{9100053}, Hint{9110019}, Ok{9100004}, NoConnection{9600302}, TryAgain{9600301}, Cancel{9600002}, LastHint{9110021},
    Saved{9600303}, ItemName{9110002}, Loading{9600001}, FirstHint{9110012};

// Shows its sorting order, and the next one over itself.
class GalleryPopup final : public YmUIDialog {
    DIALOG(GalleryPopup, "gallery/popup")
public:
    int m_More = 0;
    bool m_Replaced = false; // closes before the next one shows

    void OnConfig() override {
        YmUIDialog::OnConfig();
        OptionsShow = YmUIDialogOptionsShow::默认显示;
    }
    void OnStart() override { m_Next->GetNode()->SetActive(m_More > 0); }
    void OnShow() override {
        YmUIDialog::OnShow();
        m_Order->SetText(std::to_string(DialogOrder));
    }

private:
    Child<Text> m_Order{this, "Bg/well/order"};
    Child<YmUIButton> m_Next{this, "Bg/btn_next"};
    Tap m_OnNext{this, "Bg/btn_next", &GalleryPopup::OnNext};
    Tap m_OnClose{this, "Bg/btn_close", &GalleryPopup::OnCloseBtnClicked};

    void OnNext() {
        if (m_Replaced) OnClose();
        YmUIDialogManager::ShowDialog<GalleryPopup>([more = m_More - 1](GalleryPopup& next) { next.m_More = more; }).Forget();
    }
};

class GalleryRewards final : public YmUIDialog {
    DIALOG(GalleryRewards, "gallery/rewards")
public:
    Task<> OnLoadRes(bool resume) override {
        if (resume) co_return;
        auto cell = co_await Assets::Load<Template>("Assets/Kitchen/UI_Pub/Prefab/PropsItem_Bottom.prefab");
        auto add = [&] { return cell->Instantiate(m_Cells.Get())->Get<PropsItem>(); };
        co_await add()->UpdateCurrencyItem(CurrencyType::COIN, 1250);
        co_await add()->UpdateCurrencyItem(CurrencyType::DIAMOND, 50, true);
        co_await add()->UpdateItem(109140, 120);
        co_await add()->UpdateItem(109101, 3);
        co_await add()->UpdateItem(109112, 7200);
        co_await add()->UpdateItem(109203, 90000);
        co_await add()->UpdateItem(109150, 3725);
        co_await add()->UpdateItem(109141, 2);
        co_await add()->UpdateAvatar(8010);
        co_await add()->UpdateAvatar(9010);
        co_await add()->UpdateDailyTaskScoreItem("Assets/Kitchen/UI_Pub/Sprites/icon/activity_icon.png", 40);
    }

private:
    Child<Node> m_Cells{this, "Bg/well/cells"};
    Tap m_OnClose{this, "Bg/btn_close", &GalleryRewards::OnCloseBtnClicked};
};

class GalleryIntroduction final : public CommonIntroduceTips {
    DIALOG(GalleryIntroduction, "gallery/introduction")
};

class DialogsPage final : public Component, public Bound {
    COMPONENT(DialogsPage)
public:
    void Awake() override { Bind(*GetNode()); }

private:
    using Page = DialogsPage;
    Tap m_Stack{this, "stack", &Page::Stack};
    Tap m_Next{this, "next", &Page::Next};
    Tap m_Introduction{this, "introduction", &Page::Introduction};
    Tap m_Rewards{this, "rewards", &Page::Rewards};
    Tap m_Notice{this, "notice", &Page::Notice};
    Tap m_Question{this, "question", &Page::Question};
    Tap m_Closable{this, "closable", &Page::Closable};
    Tap m_Overlay{this, "overlay", &Page::Overlay};
    Tap m_Character{this, "character", &Page::Character};
    Tap m_Popup{this, "popup", &Page::Popup};
    Tap m_Toast{this, "toast", &Page::Toast};
    Tap m_ToastIcon{this, "toast_icon", &Page::ToastIcon};
    Tap m_ToastBlack{this, "toast_black", &Page::ToastBlack};
    Tap m_Spinner{this, "spinner", &Page::Spinner};
    Tap m_Language{this, "language", &Page::Language};

    static std::string Words(int id) { return YmLanguageManager::Instance().GetLanString(id); }
    static void Answered(bool yes) { FloatTipsBlack::ShowTips(yes ? "true" : "false"); }

    void Stack() {
        YmUIDialogManager::ShowDialog<GalleryPopup>([](GalleryPopup& popup) { popup.m_More = 2; }).Forget();
    }
    void Next() {
        YmUIDialogManager::ShowDialog<GalleryPopup>([](GalleryPopup& popup) { popup.m_More = 1, popup.m_Replaced = true; }).Forget();
    }
    void Introduction() { YmUIDialogManager::ShowDialog<GalleryIntroduction>().Forget(); }
    void Rewards() { YmUIDialogManager::ShowDialog<GalleryRewards>().Forget(); }
    void Notice() { MessageTips::ShowMessage(NoticeTitle, Hint, Ok, 0, Answered); }
    void Question() { MessageTips::ShowMessage(NoticeTitle, NoConnection, TryAgain, Cancel, Answered); }
    void Closable() { MessageTips::ShowMessage(NoticeTitle, Hint, Ok, 0, Answered, true); }
    void Overlay() {
        Stack();
        OverlayMessageTips::ShowMessage(NoticeTitle, NoConnection, TryAgain, Cancel, Answered);
    }
    void Character() { CharacterMessageTips::ShowMessage(NoticeTitle, LastHint, Ok, Cancel, Answered); }
    void Popup() { // so many words that they scroll
        std::string all = Words(NoConnection);
        for (int id = FirstHint; id <= LastHint; ++id) all += "\n" + Words(id);
        MessagePopup::ShowMessage(all, [] { Answered(true); });
    }
    void Toast() { FloatTips::ShowTips(Words(Saved), true); }
    void ToastIcon() { FloatTips::ShowIconTips(Words(ItemName), "Assets/Kitchen/UI_Pub/Sprites/icon/coin_1.png", false); }
    void ToastBlack() { FloatTipsBlack::ShowTips(Words(NoConnection)); }
    Task<> Spinner() {
        OperationLoading::Show(Loading);
        co_await Seconds(2);
        OperationLoading::Remove();
    }
    Task<> Language() {
        constexpr const char* all[] = {"en", "zhcn", "zhtw", "fr", "jp", "ko", "es", "ptbr", "ger"};
        auto& language = YmLanguageManager::Instance();
        auto now = std::ranges::find(all, language.CurrentLan());
        co_await language.SetLanguage(now + 1 < std::end(all) ? now[1] : all[0]);
        FloatTipsBlack::ShowTips(language.CurrentLan());
    }
};

Task<> OpenDialogs() {
    co_await YmLanguageManager::Instance().Init();
    co_await YmKitchenSoundsManager::Instance().InitSoundsManager();
    EventSystem::Get().SetBackListener([] { YmInputController::DispatchEscapePressedEvent(); });
    (co_await Assets::Load<Template>("gallery/dialogs"))->Instantiate();
}

const GalleryPage dialogsPage("dialogs", "popups, messages, toasts, rewards", OpenDialogs);

} // namespace
