/*
 * Runs a dialog through its states. Init binds the node, OnShow starts the way in, and OnUpdate
 * drives the default animations and calls OnShowed or OnClosed at their end. OnClose starts the
 * way out, and OnClosed hands the dialog to the manager. Most steps do nothing once the dialog's
 * life has ended.
 */
#include "ui/dialogs/YmUIDialog.h"

#include "engine/core/Service.h"
#include "engine/draw/Afterimage.h"
#include "engine/layout/Canvas.h"
#include "foundation/core/YmBezier.h"
#include "foundation/core/YmDebug.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

using State = YmUIDialogState;
using Ani = YmUIDialogOptionsAni;

std::vector<const DialogClass*>& DialogClass::All() {
    // Built on first use, so entries can be made during static initialisation in whatever order it
    // runs.
    static std::vector<const DialogClass*> all;
    return all;
}

Canvas* YmUIDialog::GetCanvas() const { return m_GameObject ? m_GameObject->Get<Canvas>() : nullptr; }
Node* YmUIDialog::Find(std::string_view path) const { return m_GameObject ? m_GameObject->Find(path) : nullptr; }

void YmUIDialog::SetActive(bool active) {
    if (!m_GameObject) return;
    if (!active) Afterimage::Leave(*m_GameObject); // gone within a frame, it is still seen to leave
    m_GameObject->SetActive(active);
}

void YmUIDialog::OnSetButtonsEnable(bool enable) {
    for (auto& button : m_BindButtons) {
        if (!button) continue;
        button->ResetAnimation();
        button->SetLocked(!enable);
    }
}

void YmUIDialog::SetSprite(Image* image, std::string asset) {
    if (image) YmGameResManager::SetSprite(*image, std::move(asset));
}

// ---------------------------------------------------------------- opening

void YmUIDialog::Init(Node* node) {
    if (!Alive()) return;
    // Without a node the present one is kept and bound again.
    if (node) m_GameObject = Ref<Node>(node);
    m_DialogState = State::Init;
    m_FirstShow = true;
    m_Closing = false;
    if (m_GameObject) {
        m_GameObject->SetActive(false);
        m_BindButtons = Bind(*m_GameObject);
    }
    // A nested dialog makes no opening sound and leaves the balance bar's look unrecorded.
    if (m_Nested) return;
    if (m_CanPlayDefaultSound) YmKitchenSoundsManager::Play(Sound::PopupOpen);
    // OnClosed gives this look back to the bar.
    if (auto* bar = Service<BalanceBar>::Get()) m_PreCurrency = bar->GetLook();
}

void YmUIDialog::OnConfig() {
    OptionsShow = YmUIDialogOptionsShow::弹出时隐藏上一个弹窗;
    OptionsClose = YmUIDialogOptionsClose::默认恢复上一个弹窗;
    OptionsShowAni = Ani::默认动画;
}

void YmUIDialog::OnShow() {
    if (!Alive()) return;
    Canvas* canvas = GetCanvas();
    // A call while the dialog is already showing only renews the order of the balance bar below.
    if (m_DialogState != State::OnShowing && m_DialogState != State::OnShowedA && m_DialogState != State::OnShowed) {
        m_Closing = false;
        OnSetButtonsEnable(false);
        if (canvas) canvas->m_SortingLayer = SortingLayer::UI, canvas->m_SortingOrder = DialogOrder;
        m_DialogAnimationTick = 0;
        // With 自定义动画 the state isn't set here. OnAnimationIn starts once the node is active and
        // has to lead to OnShowed, as PlayEntrance does, or the buttons stay locked.
        if (OptionsShowAni != Ani::自定义动画) {
            bool moves = OptionsShowAni == Ani::默认动画;
            // Scaled to 0 before the node is activated, so the content isn't seen at full size
            // ahead of its animation.
            if (m_DialogContentObject) m_DialogContentObject->SetScale(moves ? 0.f : 1.f);
            m_DialogState = moves ? State::OnShowing : State::OnShowedA;
        }
        SetActive(true);
        if (OptionsShowAni == Ani::自定义动画) OnAnimationIn();
    }
    if (auto* bar = Service<BalanceBar>::Get(); bar && canvas) bar->SetSortingOrder(canvas->m_SortingOrder + 1);
}

void YmUIDialog::OnShowed() {
    if (!Alive()) return;
    m_FirstShow = false;
    m_DialogState = State::OnShowed;
    // Otherwise they stay locked from OnShow until something else enables them.
    if (m_AutoEnableButtons) OnSetButtonsEnable(true);
    YmInputController::AddEscapeListener(*this);
}

// ---------------------------------------------------------------- open

void YmUIDialog::OnUpdate(float dt) {
    if (!Alive()) return;
    // An exception from a dialog's frame is logged here and goes no further.
    try {
        switch (m_DialogState) {
        case State::OnShowing: Animate(5 * dt, 0.75f, 1.15f, 1, &YmUIDialog::OnShowed); break;
        case State::OnShowedA: OnShowed(); break;
        case State::OnShowed: OnUpdateDialog(dt); break;
        // Twice the speed of opening: about 0.1 seconds instead of 0.2.
        case State::OnClosing: Animate(10 * dt, 1, 1, 0, &YmUIDialog::OnClosed); break;
        default: break;
        }
    } catch (const std::exception& error) { YmDebug::LogError("[{}.OnUpdate]\n{}", Label(), error.what()); }
}

// Shared by opening and closing, which both set the tick to 0 first. With dt 0.05 opening adds
// 0.25 a frame; 1.0 isn't over yet, so the fifth frame sets the exact end scale and calls the next
// step.
void YmUIDialog::Animate(float step, float from, float middle, float to, void (YmUIDialog::*then)()) {
    m_DialogAnimationTick += step;
    bool over = m_DialogAnimationTick > 1;
    float scale = over ? to : YmBezier::Bezier3(from, middle, to, m_DialogAnimationTick);
    if (m_DialogContentObject) m_DialogContentObject->SetScale({scale, scale, 1});
    if (over) (this->*then)();
}

// Hiding isn't closing: m_WhileOpen and the completion callback are kept, and a later OnShow
// starts the way in again.
void YmUIDialog::OnHide() {
    if (!Alive()) return;
    m_DialogState = State::OnHide;
    m_Closing = false;
    SetActive(false);
}

bool YmUIDialog::OnEscapePressed() {
    if (Alive()) OnClose();
    return true;
}

// ---------------------------------------------------------------- closing

void YmUIDialog::OnClose(std::function<void()> completed) {
    if (!Alive()) return;
    YmKitchenSoundsManager::Play(Sound::PopupClose);
    // A second call while closing stops here: its callback is dropped and the first one stays.
    if (m_Closing || m_DialogState == State::OnClosed) return;
    m_Closing = true;
    m_Onclosed = std::move(completed);
    m_DialogAnimationTick = 0;
    // OnAnimationOut has to end in OnClosed; until then m_Closing turns further calls away.
    if (OptionsCloseAni == Ani::自定义动画) return OnAnimationOut();
    if (OptionsCloseAni == Ani::默认动画) m_DialogState = State::OnClosing;
    else OnClosed();
}

// Runs on closing and on destruction, so it may come twice for one dialog.
void YmUIDialog::LetGo() {
    m_WhileOpen.clear();
    YmInputController::RemoveEscapeListener(*this);
}

void YmUIDialog::OnClosed() {
    if (!Alive()) return;
    // The manager may let go of the dialog in the call below, and m_Closing is still written after
    // it.
    Ref<YmUIDialog> kept(this);
    m_Closing = true; // until it is gone: what its end asks for waits so long
    m_DialogState = State::OnClosed;
    LetGo();
    if (auto* bar = Service<BalanceBar>::Get(); bar && m_ClosedCurrencyBarEvent && !m_Nested) bar->SetLook(m_PreCurrency);
    SetActive(false);
    // The callback is taken out of the member first, so it is handed over only once.
    YmUIDialogManager::OnCloseDialog(*this, std::exchange(m_Onclosed, nullptr));
    m_Closing = false;
}

void YmUIDialog::OnDestory() {
    if (!Alive()) return;
    Ref<YmUIDialog> kept(this);
    // Life ends before the clean-up, so calls that come back during it return at their Alive
    // check. The completion callback is dropped without being run.
    EndLife();
    LetGo();
    m_Onclosed = nullptr;
    if (m_GameObject) m_GameObject->Destroy();
}
