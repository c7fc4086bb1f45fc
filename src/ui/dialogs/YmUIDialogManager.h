#pragma once
#include "ui/dialogs/YmUIDialog.h"

// Opens, stacks, sorts and closes all dialogs, one after another, with one dark ground below the top one.
//     auto popup = co_await YmUIDialogManager::ShowDialog<GiftPopup>([&](GiftPopup& popup) { popup.m_Gift = gift; });
class YmUIDialogManager {
public:
    // The dialog is there before it shows, so that whatever is set on it then is in place. None when it can't be opened.
    // It waits until what another one loads, closes or brings back is done. `configure` comes before the current dialog
    // is treated as OptionsShow says.
    template <class T>
    static Task<Ref<T>> ShowDialog(std::function<void(T&)> configure = {}, std::string asset = std::string(T::Templates()[0])) {
        Ref<YmUIDialog> dialog = co_await Show(DialogClassOf<T>(), std::move(asset), ForAny(std::move(configure)));
        co_return Ref<T>(static_cast<T*>(dialog.Get()));
    }
    // One that waits in the cache, at once and out of turn. None when there is none.
    template <class T>
    static T* ShowCachedDialog(std::function<void(T&)> configure = {}) {
        return static_cast<T*>(ShowCached(DialogClassOf<T>(), ForAny(std::move(configure))));
    }
    // The one of exactly this class: the current, else the topmost. None when there is none.
    template <class T>
    static T* GetDialog() {
        return static_cast<T*>(Get(DialogClassOf<T>()));
    }
    template <class T>
    static void CloseDialog() {
        Remove(GetVisible(DialogClassOf<T>()));
    } // the topmost, without a word to anybody
    static bool IsAnyDialogShow();
    static bool Changes(); // one loads, closes or waits: fingers and the back key do too
    static bool Opens();   // one comes in, and doesn't hear the back key yet

    // All at once, and their closes answer nobody; what is queued already still shows.
    static void OnCloseAllDialog() { CloseAll(nullptr); }
    static void OnCloseDialog(YmUIDialog& dialog, const std::function<void()>& completed = {}); // it has closed
    static void OnDestoryDialog(YmUIDialog& dialog);                                            // it has destroyed itself

    static int CurrentDialogOrder(); // where the dark ground of the next one lies
    static void SetMaskVisibility(bool visible);
    static void ShowLoading(); // nothing can be touched until it is hidden
    static void HideLoading();

    // ---- for the UI root
    static void SetRoot(Node* parent, Node* mask, Node* loading);
    static void OnUpdate(float dt);

private:
    struct State;
    struct Asking;
    static State& The();

    using Configure = std::function<void(YmUIDialog&)>;
    template <class T>
    static Configure ForAny(std::function<void(T&)> configure) {
        if (!configure) return {};
        return [configure = std::move(configure)](YmUIDialog& dialog) { configure(static_cast<T&>(dialog)); };
    }

    static Task<Ref<YmUIDialog>> Show(const DialogClass& type, std::string asset, Configure configure);
    static YmUIDialog* ShowCached(const DialogClass& type, const Configure& configure);
    static void Prepare(YmUIDialog& dialog, Node* node, const Configure& configure);
    static void Queue(YmUIDialog& dialog);
    static Task<> ShowQueued();
    static Task<> Restore();
    static void AdmitNext();
    static YmUIDialog* Get(const DialogClass& type);
    static YmUIDialog* GetVisible(const DialogClass& type);
    static void Remove(YmUIDialog* dialog);
    static void CloseAll(const YmUIDialog* closing);
    static void PlaceMask(int order);
    static void HideMask();
};
