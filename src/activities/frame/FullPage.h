#pragma once
#include "economy/bar/BarHolds.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/dialogs/Turn.h"
#include "ui/sound/YmKitchenSoundsManager.h"

class MapMainUI;
class YmCameraController;

// A page that fills the screen, on the kit's <full-page>. It is no dialog: dialogs open over it. It hides the map's buttons, takes
// the back key, the camera and the bar, and gives all back however it ends.
//     co_await FullPage::Show<PassPage>(key);
class FullPage : public Component, public Bound, public YmEscapeListener, public StandsAlone {
public:
    // Ends when the page is gone, and what it `LeadsTo` is through; at once while another one is open.
    template <class T>
    static Task<> Show(std::string key, std::function<void(T&)> configure = {}) {
        return Open(std::move(key), [configure](FullPage& page) {
            if (configure) configure(dynamic_cast<T&>(page));
        });
    }
    static bool IsOpen();
    static Listeners<>& OnClosed();

    void Close(); // once, whoever asks: its routines stop, and the dialogs over it go too
    bool Closing() const { return m_Closing; }

    bool OnEscapePressed() final;
    void OnDestroy() override;

protected:
    virtual Task<> OnOpen() = 0;       // a routine. Nodes are bound, the bar is empty, and input is blocked until it says otherwise
    virtual void OnBack() { Close(); } // the back key
    virtual Task<> OnLeave();          // its way out, while the map's buttons come back
    void LeadsTo(std::function<Task<>()> next) { m_Next = std::move(next); } // begins once the page is gone

    void BlockInput(bool blocked);
    void ShowBalances(CurrencyType types, int alignment); // over the page; taps on them open nothing
    void PlayTune(Sound tune);                            // until it closes

private:
    Ref<MapMainUI> m_Map;
    Ref<YmCameraController> m_Camera;
    std::optional<BalanceBar::Look> m_BarBefore;
    std::optional<TouchBlock> m_Block;
    Subscription m_BarIsDeaf;
    std::function<Task<>()> m_Next;
    Completion<> m_Gone;
    bool m_Closing = false, m_OwnTune = false;

    static Task<> Open(std::string key, std::function<void(FullPage&)> configure);
    void TakeScreen();
    void GiveScreenBack();
    Task<> Leave();
};
