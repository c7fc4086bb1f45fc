#pragma once
#include "engine/frame/Task.h"
#include "levelflow/widgets/LevelVideo.h"

// Some events' levels can be begun again before they are given up, for a video or for diamonds: the two buttons of a popup.
class LevelRestart {
public:
    static bool Possible(); // in the running level

    explicit LevelRestart(const char* page) : m_Video({VideoPlace::Restart, page, 20035, 20036, true}) {}
    void ShowButtons(bool shown, Node& video, Node& replay); // one of them
    void ForVideo(Object& popup);
    void ForDiamonds();

private:
    static constexpr int Diamonds = 35;
    LevelVideo m_Video;

    static Task<> OnRestartFight(int diamonds);
};
