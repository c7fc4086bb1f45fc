#pragma once
#include <string_view>

// Where a popup's Play leads. The scene on screen registers itself as Service<PlayNext>; without one there is no Play.
class PlayNext {
public:
    virtual ~PlayNext() = default;
    // Drops the popups that wait, and takes the player to the scene's next level. `from` is the popup's class name.
    virtual void GoToNextLevel(std::string_view from) = 0;
    virtual void OnProgressRewritten() {}         // by a gift code
    virtual bool ExplainsCoins() { return true; } // a tap on the bar's coins opens their dialog
};
