#include "ui/dialogs/YmUIDialogManager.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "foundation/core/YmDebug.h"
#include "ui/dialogs/DialogCache.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/ScreenBlur.h"
#include "ui/dialogs/Turn.h"
#include "ui/dialogs/WhileLoading.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/touch/TouchShield.h"

#include <deque>
#include <ranges>

namespace {
constexpr int DefaultDialogOrder = 50, OffsetDialog = 10, OffsetDialogOrder = 6, OffsetLoadingOrder = 9;
} // namespace

// A show that waits until the one before it, a close or a restore is done, and then keeps the others waiting.
struct YmUIDialogManager::Asking {
    Ref<YmUIDialog> during; // asked for while this one closed: it comes afterwards, whatever that one closes
    Completion<> come;
    bool dropped = false;
};

struct YmUIDialogManager::State {
    std::vector<Ref<YmUIDialog>> visible; // bottom first, hidden ones too
    std::deque<Ref<YmUIDialog>> queued;   // configured, and not shown yet; the first may be loading
    Ref<YmUIDialog> current;              // the last one that was queued or restored
    int order = DefaultDialogOrder;
    int DialogID = 0; // the last one given out

    std::deque<std::weak_ptr<Asking>> waiting;
    std::weak_ptr<void> opening, showing, restoring; // held by the task that does it

    Ref<Node> parent, mask, loading;
    int loads = 0;
    double hideMaskAt = 0; // a little later, so that it doesn't blink between two dialogs

    YmUIDialog* Closes() const {
        auto closes = [](auto& dialog) { return dialog && dialog->Closing(); };
        if (closes(current)) return current.Get();
        auto found = std::ranges::find_if(visible, closes);
        return found == visible.end() ? nullptr : found->Get();
    }
};
YmUIDialogManager::State& YmUIDialogManager::The() { return Instances::Of<State>(); }

// ---------------------------------------------------------------- mask and waiting

static void Place(Node* node, int order) {
    if (!node) return;
    if (auto* canvas = node->Get<Canvas>()) canvas->m_SortingOrder = order;
    node->SetActive(true);
}

int YmUIDialogManager::CurrentDialogOrder() { return The().order; }
void YmUIDialogManager::ShowLoading() {
    Place(The().loading.Get(), The().order + OffsetLoadingOrder);
    ++The().loads;
}
void YmUIDialogManager::HideLoading() {
    State& state = The();
    state.loads = std::max(0, state.loads - 1);
    if (!state.loads && state.loading) state.loading->SetActive(false);
}
void YmUIDialogManager::PlaceMask(int order) {
    The().hideMaskAt = 0;
    Place(The().mask.Get(), order);
}
void YmUIDialogManager::HideMask() { The().hideMaskAt = Time::RealSeconds() + 0.2; }

void YmUIDialogManager::SetMaskVisibility(bool visible) {
    State& state = The();
    if (!state.mask || state.mask->ActiveSelf() == visible) return;
    if (visible) PlaceMask(state.order);
    else state.mask->SetActive(false);
}

void YmUIDialogManager::SetRoot(Node* parent, Node* mask, Node* loading) {
    State& state = The();
    state.parent = Ref<Node>(parent), state.mask = Ref<Node>(mask), state.loading = Ref<Node>(loading);
    parent->Parent()->FindIn<TouchShield>(Search::All)->m_While = [] { return Changes() || Turn::Holds(); };
}

// ---------------------------------------------------------------- showing

void YmUIDialogManager::AdmitNext() {
    State& state = The();
    if (!state.opening.expired() || !state.restoring.expired() || state.Closes()) return;
    while (!state.waiting.empty()) {
        auto asking = state.waiting.front().lock();
        state.waiting.pop_front();
        if (!asking || asking->dropped) continue; // whoever asked is gone
        state.opening = asking;
        asking->come.Set();
        return;
    }
}

Task<Ref<YmUIDialog>> YmUIDialogManager::Show(const DialogClass& type, std::string asset, Configure configure) {
    State& state = The();
    YmUIRootObject::Instance();
    auto asking = std::make_shared<Asking>();
    asking->during = Ref<YmUIDialog>(state.Closes());
    state.waiting.push_back(asking);
    AdmitNext();
    co_await asking->come;
    if (asking->dropped) co_return nullptr;

    struct Attempt { // puts the mask right, whatever happens
        bool queued = false;
        ~Attempt() {
            if (queued) return;
            auto& current = The().current;
            if (current) PlaceMask(current->DialogOrder - OffsetDialogOrder);
            else HideMask();
        }
    } attempt;

    Ref<YmUIDialog> dialog;
    try {
        dialog = DialogCache::GetCachedDialog(type);
        Node* node = nullptr;
        if (!dialog) {
            PlaceMask(state.order);
            const Subscription loading = WhileLoading();
            Ref<Template> prefab = co_await YmGameResManager::LoadPrefab(asset);
            if (!prefab) throw std::runtime_error("no template");
            node = &DialogCache::InstantiateAsleep(*prefab, state.parent.Get());
            dialog = Ref<YmUIDialog>(type.create());
        }
        Prepare(*dialog, node, configure);
    } catch (const std::exception& error) {
        YmDebug::LogError("未加载到弹窗资源：[{}]{}: {}", type.name, asset, error.what());
        if (dialog) dialog->OnDestory();
        co_return nullptr;
    }
    if (!dialog) co_return nullptr; // it thought better of it
    Queue(*dialog);
    attempt.queued = true;
    co_return dialog;
}

YmUIDialog* YmUIDialogManager::ShowCached(const DialogClass& type, const Configure& configure) {
    Ref<YmUIDialog> dialog = DialogCache::GetCachedDialog(type);
    if (dialog) Prepare(*dialog, nullptr, configure);
    if (dialog) Queue(*dialog);
    return dialog.Get();
}

// Without a node the dialog keeps its own.
void YmUIDialogManager::Prepare(YmUIDialog& dialog, Node* node, const Configure& configure) {
    State& state = The();
    if (Node* own = dialog.GameObject(); own && own->Parent() != state.parent.Get()) own->SetParent(state.parent.Get(), false);
    dialog.Id = ++state.DialogID;
    dialog.Init(node);
    dialog.OnConfig();
    if (configure) configure(dialog);
    dialog.OnStart();
}

void YmUIDialogManager::Queue(YmUIDialog& dialog) {
    State& state = The();
    Log::Info("opens: {}{}", dialog.Class().name, state.current ? fmt::format(" over {}", state.current->Class().name) : "");
    // What a dialog plays with the fingers off would stand still if it were hidden, and never give them back.
    if (GlobalEventInterrupter::Instance()->Running()) dialog.OptionsShow = YmUIDialogOptionsShow::默认显示;
    if (Ref<YmUIDialog> last = std::exchange(state.current, nullptr); last && dialog.OptionsShow != YmUIDialogOptionsShow::默认显示) {
        state.order = last->DialogOrder - OffsetDialogOrder; // the new one takes its place
        bool closes = dialog.OptionsShow == YmUIDialogOptionsShow::弹出时关闭上一个弹窗;
        Safely(*last, [&] { closes ? last->OnClose() : last->OnHide(); });
    }
    state.order = std::max(state.order, DefaultDialogOrder);
    PlaceMask(state.order);
    dialog.DialogOrder = state.order + OffsetDialogOrder;
    state.order += OffsetDialog;
    state.queued.emplace_back(&dialog);
    state.current = Ref<YmUIDialog>(&dialog);
}

// One at a time, however long it loads.
Task<> YmUIDialogManager::ShowQueued() {
    State& state = The();
    if (!state.showing.expired() || state.queued.empty()) co_return;
    auto busy = std::make_shared<int>();
    state.showing = busy;
    Ref<YmUIDialog> dialog = state.queued.front();
    if (!dialog) co_return state.queued.pop_front();
    Subscription loading = WhileLoading();
    co_await NextFrame(); // whoever asked for it has it by then
    try {
        if (dialog) co_await dialog->OnLoadRes(false);
    } catch (const std::exception& error) { YmDebug::LogError("[{}.OnLoadRes]\n{}", dialog->Label(), error.what()); }
    loading.End();
    state.queued.pop_front();
    if (!dialog) co_return;
    state.visible.push_back(dialog);
    if (dialog->State() == YmUIDialogState::OnHide && state.current != dialog) { // the next one took its place before it could show
        if (!state.current) Restore().Forget();                                  // and has gone already
        co_return;
    }
    try {
        dialog->OnShow();
    } catch (const std::exception& error) { YmDebug::LogError("[{}.OnShow]\n{}", dialog->Label(), error.what()); }
}

void YmUIDialogManager::OnUpdate(float dt) {
    State& state = The();
    AdmitNext();
    ShowQueued().Forget();
    for (auto all = state.visible; auto& dialog : all)
        if (dialog) Safely(*dialog, [&] { dialog->OnUpdate(dt); });
    if (state.hideMaskAt > 0 && state.loads) HideMask(); // it stays while the next screen loads
    if (auto* blur = state.mask ? state.mask->Get<ScreenBlur>() : nullptr)
        blur->m_Leaves = state.hideMaskAt > 0 && Time::RealSeconds() >= state.hideMaskAt - blur->m_Seconds;
    if (state.hideMaskAt > 0 && Time::RealSeconds() >= state.hideMaskAt) {
        state.hideMaskAt = 0;
        if (state.mask) state.mask->SetActive(false);
    }
}

// ---------------------------------------------------------------- closing

// Gives a dialog that has left the screen to the cache, or ends it.
void YmUIDialogManager::Remove(YmUIDialog* dialog) {
    if (!dialog) return;
    Ref<YmUIDialog> kept(dialog);
    std::erase(The().visible, kept);
    dialog->SetActive(false);
    if (dialog->DestoryOnClose()) return dialog->OnDestory();
    dialog->LetGo();
    DialogCache::AddCachedDialog(*dialog);
}

void YmUIDialogManager::OnCloseDialog(YmUIDialog& dialog, const std::function<void()>& completed) {
    State& state = The();
    if (completed) Safely(dialog, completed);
    auto place = std::ranges::find(state.visible, &dialog, &Ref<YmUIDialog>::Raw);
    if (state.current.Raw() != &dialog) {
        Ref<YmUIDialog> above = state.visible.end() - place > 1 ? place[1] : nullptr;
        if (above && dialog.m_ClosedCurrencyBarEvent) above->m_PreCurrency = dialog.m_PreCurrency; // which it gives back
        Remove(&dialog);
        if (above && above->m_ClosesWithBelow) above->OnClosed();
        return;
    }
    state.current = nullptr;
    Ref<YmUIDialog> below = place == state.visible.begin() || place == state.visible.end() ? nullptr : *(place - 1);
    Remove(&dialog);
    switch (dialog.OptionsClose) {
    case YmUIDialogOptionsClose::关闭时关闭所有弹窗: return CloseAll(&dialog);
    case YmUIDialogOptionsClose::关闭时关闭上一个弹窗:
        if (below) Safely(*below, [&] { below->OnClose(); });
        break;
    case YmUIDialogOptionsClose::关闭时仅关闭当前弹窗:
        if (!state.visible.empty()) return;
        break;
    default: break;
    }
    Restore().Forget();
}

// The topmost dialog becomes the current one again.
Task<> YmUIDialogManager::Restore() {
    State& state = The();
    auto busy = std::make_shared<int>();
    state.restoring = busy;
    for (;;) {
        auto stays = [](auto& dialog) { return dialog && !dialog->Closing(); };
        auto top = std::ranges::find_if(state.visible.rbegin(), state.visible.rend(), stays);
        if (top == state.visible.rend()) {
            HideMask();
            state.order = DefaultDialogOrder;
            co_return;
        }
        Ref<YmUIDialog> dialog = *top;
        state.order = std::max(dialog->DialogOrder - OffsetDialogOrder, DefaultDialogOrder);
        if (dialog->ShowMask()) PlaceMask(state.order);
        Subscription loading = WhileLoading();
        co_await NextFrame();
        try {
            if (dialog) co_await dialog->OnLoadRes(true);
        } catch (const std::exception& error) { YmDebug::LogError("[{}.OnLoadRes]\n{}", dialog->Label(), error.what()); }
        loading.End();
        if (!dialog || state.current) { // closed meanwhile, or all were closed and another one came
            if (state.current) co_return;
            continue;
        }
        state.current = dialog;
        state.order += OffsetDialog;
        Safely(*dialog, [&] { dialog->OnVisiable(); });
        Safely(*dialog, [&] { dialog->OnShow(); });
        co_return;
    }
}

void YmUIDialogManager::CloseAll(const YmUIDialog* closing) {
    State& state = The();
    state.current = nullptr;
    for (auto all = state.visible; auto& dialog : all) Remove(dialog.Get());
    state.visible.clear();
    HideMask();
    state.order = DefaultDialogOrder;
    for (auto& dialog : state.queued) // they still show, from the lowest place up
        if (dialog) {
            PlaceMask(state.order);
            dialog->DialogOrder = state.order + OffsetDialogOrder;
            state.order += OffsetDialog;
            state.current = dialog;
        }
    std::vector<std::shared_ptr<Asking>> dropped;
    for (auto& one : state.waiting)
        if (auto asking = one.lock(); asking && !(closing && asking->during.Raw() == closing) && !std::exchange(asking->dropped, true))
            dropped.push_back(asking);
    for (auto& asking : dropped) asking->come.Set(); // their callers go on, and may ask anew
}

void YmUIDialogManager::OnDestoryDialog(YmUIDialog& dialog) { std::erase(The().visible, Ref<YmUIDialog>(&dialog)); }

// ---------------------------------------------------------------- asking

bool YmUIDialogManager::IsAnyDialogShow() { return !The().visible.empty(); }
// From the tap that asks for a dialog, or closes one, until the next stands: another tap would open a second.
bool YmUIDialogManager::Changes() {
    const State& state = The();
    return state.loads || !state.waiting.empty() || !state.opening.expired() || !state.queued.empty() || state.Closes();
}
bool YmUIDialogManager::Opens() {
    return std::ranges::any_of(The().visible,
                               [](auto& dialog) { return dialog && dialog->IsFirstShow() && dialog->State() != YmUIDialogState::OnHide; });
}

YmUIDialog* YmUIDialogManager::GetVisible(const DialogClass& type) {
    for (auto& dialog : std::views::reverse(The().visible))
        if (dialog && &dialog->Class() == &type) return dialog.Get();
    return nullptr;
}
YmUIDialog* YmUIDialogManager::Get(const DialogClass& type) {
    auto& current = The().current;
    return current && &current->Class() == &type ? current.Get() : GetVisible(type);
}
