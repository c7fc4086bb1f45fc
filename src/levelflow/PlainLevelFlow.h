/*
 * Gives a level its pause, results and cover without popups or bookkeeping. Pause and results
 * share Show: a pause starts it and waits for nothing, a result hands its answer on to the caller.
 */
#pragma once
#include "foundation/core/YmSingleton.h"
#include "level/control/LevelFlow.h"
#include "levelflow/LevelPanel.h"

// One panel for pause, win and loss. It offers nothing, pays nothing and books nothing.
class PlainLevelFlow final : public LevelFlow, public YmSingleton<PlainLevelFlow> {
public:
    PlainLevelFlow();
    void OfferSecondChance(Enum_CF2_1_m, LevelAnswer answer) override { answer(std::nullopt); }
    void OfferContinue(Enum_CF2_1_lc, LevelAnswer answer) override { answer(std::nullopt); }
    void ShowPause() override { Show(LevelPanel::Moment::Paused).Forget(); }
    Task<bool> ShowResult(bool won) override { return Show(won ? LevelPanel::Moment::Won : LevelPanel::Moment::Lost); }
    Task<> ShowCover() override;
    void HideCover() override;
    bool IsAnyDialogShow() override;
    std::vector<int> TakeAdvertisedBoosters() override { return {}; }

private:
    // Set while a cover stands; ShowCover does nothing then, and HideCover does nothing without
    // one.
    Ref<Node> m_Cover;
    static Task<bool> Show(LevelPanel::Moment moment);
};
