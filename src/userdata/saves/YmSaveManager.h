#pragma once
#include "engine/scene/Component.h"

struct Arguments;

// What higher rooms need from the game's start on, whatever the scene. It may be called again in the same game.
//     static const AtGameStart lives([] { Lives::Instance(); });
struct AtGameStart {
    explicit AtGameStart(void (*start)());
};

// Brings the save into the game at its start and lets go of it at its end.
class YmSaveManager final : public Component {
    COMPONENT(YmSaveManager)
public:
    // Makes the node of the phone's bridge, the clock, the receiver and this, which no scene destroys.
    static void StartGameServices();
    static bool StartGame(const Arguments& arguments); // window and services; false, and a line, while another game has the save

    bool CanUpdateExitTime = false; // once the main scene was seen
    static YmSaveManager& Instance();
    Listeners<>& OnExitTime() { return m_OnExitTime; } // the game pauses or quits

private:
    Listeners<> m_OnExitTime;
    Subscription m_OnStorageReady;

    void OnAdded() override;
    void OnDestroy() override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    static void RewardSocialPage(const std::string& page);
};
