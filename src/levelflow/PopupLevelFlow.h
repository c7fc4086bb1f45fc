/*
 * Declares the flow that surrounds levels with popups. It acts on calls from the level and on the
 * start event it subscribes to. Calls that can't wait start a task and forget it; the others
 * return theirs.
 */
#pragma once
#include "engine/core/Subscription.h"
#include "foundation/core/YmSingleton.h"
#include "level/control/LevelFlow.h"

// The popups around a level, and its bookkeeping. Levels have them from the first Instance() on.
class PopupLevelFlow final : public LevelFlow, public YmSingleton<PopupLevelFlow> {
public:
    PopupLevelFlow();

    Task<> ShowCover() override;
    void HideCover() override;
    std::vector<int> TakeAdvertisedBoosters() override;
    void OnStartFailed() override { TellOfFailure().Forget(); }

    void ShowPause() override { Pause().Forget(); }
    Task<> OfferItem(int item) override;
    LevelAnswer OfferSecondChance(Enum_CF2_1_m mode) override;
    LevelAnswer OfferContinue(Enum_CF2_1_lc cause) override;
    bool IsAnyDialogShow() override;

    Task<bool> ShowResult(bool won) override;
    void Leave(Ym_FightResultState result, Node& scene) override;

private:
    Subscription m_OnStarting;
    // Set by ShowResult when a win could not be saved; Leave then books it once more.
    bool m_WinUnsaved = false;

    Task<> Pause();
    static void MakeRoom(const LevelStart& start);
    static Task<> TellOfFailure();
    static void GoBack(Node* scene);
};
