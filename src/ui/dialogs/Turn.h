#pragma once
#include "ui/dialogs/YmUIDialogManager.h"

// One at a time: what the game opens by itself comes in turn, as soon as nothing stands, loads or closes. From the request until
// its screen stands, fingers and the back key wait.
//     Turn turn;
//     if (co_await turn.Comes()) co_await GiftPopup::Show();
// A turn belongs to its place, one visit to a map or scene or one run of a level. A chain of steps shares it; it lasts as long
// as a copy of it.
class Turn {
public:
    enum Over { Nothing, Dialogs }; // Dialogs: a reward, which may lie over the dialog that gave it, and waits only for other rewards
    explicit Turn(Over over = Nothing);

    Task<bool> Comes() const;                    // false when its place has ended: open nothing, and go on
    void Rest() const { m_State->rests = true; } // until it is awaited again: what shows meanwhile leaves the fingers free
    void ShownBy(YmUIDialog* dialog) { m_State->dialog = Ref<YmUIDialog>(dialog); }
    void End() { m_State = nullptr; }

    static void LeavePlace(); // the player leaves, or plays: whatever waits is answered, and what is asked for afterwards comes
    static bool Holds();      // one is on its way, and nothing else can be touched

private:
    struct State {
        bool placeEnded = false, rests = false;
        Ref<YmUIDialog> dialog;
    };
    std::shared_ptr<State> m_State;
    Over m_Over;

    struct Lists;
    static std::vector<std::shared_ptr<State>> Asked(Over over); // those that last, in their order
    bool HasCome() const;
};

// A component that is a screen of its own, though no dialog: a page, a lesson, a reward.
class StandsAlone {
public:
    StandsAlone();
    virtual ~StandsAlone();
    static bool Any(); // is seen; asked each frame
};
