#pragma once
#include "ui/dialogs/Bound.h"
#include "ui/touch/YmInputController.h"
#include "ui/widgets/BalanceBar.h"

class Canvas;
class Image;
class YmUIDialog;

#define DIALOG_STATES(X) X(Init, 0) X(OnShowing, 1) X(OnShowedA, 2) X(OnShowed, 3) X(OnClosing, 11) X(OnClosed, 12) X(OnHide, 22)
NAMED_ENUM(YmUIDialogState, DIALOG_STATES)
#define DIALOG_SHOWS(X) X(默认显示, 0) X(弹出时隐藏上一个弹窗, 1) X(弹出时关闭上一个弹窗, 2) // keep, hide or close the current dialog
NAMED_ENUM(YmUIDialogOptionsShow, DIALOG_SHOWS)
#define DIALOG_CLOSES(X) \
    X(默认恢复上一个弹窗, 0) X(关闭时关闭所有弹窗, 1) X(关闭时关闭上一个弹窗, 2) X(关闭时仅关闭当前弹窗, 3) // restore the one below, close all, close that too, touch no other
NAMED_ENUM(YmUIDialogOptionsClose, DIALOG_CLOSES)
#define DIALOG_MOVES(X) X(无动画, 0) X(默认动画, 1) X(自定义动画, 2) // none, the usual one, its own
NAMED_ENUM(YmUIDialogOptionsAni, DIALOG_MOVES)

// What is known of a dialog's class. Its name is data; the content check binds each to its templates.
struct DialogClass {
    std::string_view name;
    std::span<const std::string_view> templates;
    YmUIDialog* (*create)();
    static std::vector<const DialogClass*>& All();
};
template <class T>
const DialogClass& DialogClassOf() {
    static const DialogClass entry = [] {
        static constexpr auto keys = T::Templates();
        return DialogClass{T::ClassName, keys, []() -> YmUIDialog* { return new T; }};
    }();
    static const bool listed = (DialogClass::All().push_back(&entry), true);
    static_cast<void>(listed);
    return entry;
}

// Stands first in each dialog class, with its template, or all that it chooses from: DIALOG(GiftPopup, "Assets/…/gift.prefab")
#define DIALOG(Name, ...) \
public: \
    static constexpr std::string_view ClassName = #Name; \
    static constexpr auto Templates() { return std::to_array<std::string_view>({"" __VA_ARGS__}); } \
    const DialogClass& Class() const override { return DialogClassOf<Name>(); } \
\
private: \
    inline static const bool s_Known = (static_cast<void>(DialogClassOf<Name>()), true);

// A popup, page or panel, on a node that is made of its template. YmUIDialogManager shows, stacks and closes it.
// docs/popups.md tells how to write one.
class YmUIDialog : public Object, public Bound, public YmEscapeListener {
public:
    YmUIDialogOptionsShow OptionsShow = YmUIDialogOptionsShow::弹出时隐藏上一个弹窗;
    YmUIDialogOptionsClose OptionsClose = YmUIDialogOptionsClose::默认恢复上一个弹窗; // may change while it is open
    YmUIDialogOptionsAni OptionsShowAni = YmUIDialogOptionsAni::默认动画;
    YmUIDialogOptionsAni OptionsCloseAni = YmUIDialogOptionsAni::无动画;
    int DialogOrder = 0; // of its canvas, given by the manager when it is shown; another one can be set before OnShow
    int Id = 0;          // 1, 2, 3, ... across all dialogs; a new one each time it is asked for

    virtual const DialogClass& Class() const = 0;
    std::string_view Key() const { return Class().name; } // what the cache keeps it under
    Node* GameObject() const { return m_GameObject.Get(); }
    Canvas* GetCanvas() const;
    Node* Find(std::string_view path) const;
    YmUIDialogState State() const { return m_DialogState; }
    bool IsFirstShow() const { return m_FirstShow; } // from Init until OnShowed; not when it comes back
    bool Closing() const { return m_Closing; }
    bool ShowMask() const { return m_ShowMask; }
    bool DestoryOnClose() const { return m_DestoryOnClose; }

    // ---- what happens to it, in this order. Who overrides one calls the base first.
    virtual void Init(Node* node);                // each time it is asked for; without a node it keeps its own
    virtual void OnConfig();                      // its options
    virtual void OnStart() {}                     // the caller has had its say
    virtual Task<> OnLoadRes(bool) { co_return; } // pictures and the like; true: it comes back, as the one above has closed
    virtual void OnVisiable() {}                  // comes back, before OnShow
    virtual void OnShow();
    virtual void OnShowed();                                    // its animation is over
    virtual void OnUpdateDialog(float) {}                       // each frame from then on
    virtual void OnHide();                                      // another one takes its place for a while
    virtual void OnClose(std::function<void()> completed = {}); // asked to close; `completed` runs once it is gone from the screen
    virtual void OnClosed();
    virtual void OnDestory();

    virtual void OnAnimationIn() {} // its own ones: they end with OnShowed and OnClosed
    virtual void OnAnimationOut() {}
    bool OnEscapePressed() override; // the back key closes it

    void OnCloseBtnClicked() { OnClose(); }
    void SetActive(bool active);
    void OnSetButtonsEnable(bool enable);                   // locks or unlocks them; one that is disabled stays so
    static void SetSprite(Image* image, std::string asset); // once it is loaded; the last call counts
    void OnUpdate(float dt);
    void Destroy() final { OnDestory(); }
    std::string Label() const override { return std::string(Class().name); }

protected:
    void WhileOpen(Subscription what) { m_WhileOpen.push_back(std::move(what)); } // ends before whoever closed it goes on

    bool m_ShowMask = true;          // dark ground below it when it comes back
    bool m_DestoryOnClose = true;    // else it is kept for the next time
    bool m_AutoEnableButtons = true; // once it is shown
    bool m_CanPlayDefaultSound = true;
    bool m_ClosedCurrencyBarEvent = true; // closing it gives the balances their look back
    bool m_ClosesWithBelow = false;       // it is about the dialog below it
    BalanceBar::Look m_PreCurrency;       // that look

private:
    friend class YmUIDialogManager;
    template <class T>
    friend Ref<T> MakeOn(T*, Node& node);

    Ref<Node> m_GameObject;
    Child<Node> m_DialogContentObject{this, "Bg", MayMiss};
    std::vector<Ref<YmUIButton>> m_BindButtons;
    YmUIDialogState m_DialogState = YmUIDialogState::Init;
    bool m_Nested = false, m_Closing = false, m_FirstShow = true;
    float m_DialogAnimationTick = 0; // from 0 to just over 1
    std::function<void()> m_Onclosed;
    std::vector<Subscription> m_WhileOpen;

    void LetGo();

    void Animate(float step, float from, float middle, float to, void (YmUIDialog::*then)());
};

// A dialog inside another one: Child<PricePage> m_Page{this, "Bg/page"}. Its owner shows and updates it.
template <class T>
Ref<T> MakeOn(T*, Node& node) {
    Ref<T> dialog(new T);
    dialog->m_Nested = true;
    dialog->Init(&node);
    return dialog;
}
