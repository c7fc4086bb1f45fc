/*
 * Ties the candy event to the calendar of popups and to the levels. The popup has to be seen
 * first; from then on the event is listed, and flag levels are given candies to collect. What a
 * won level collected goes to Candy(), which holds the state, as this class has none of its own.
 * When a run ends or starts anew, the steps still owed are paid before the data is cleared.
 */
#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/candyworkshop/CDFPopup.h"
#include "activities/candyworkshop/CDFRewardsPopup.h"
#include "activities/frame/level/Collecting.h"
#include "economy/calendar/LateGifts.h"
#include "level/control/LevelStart.h"

namespace {

const AssetKey icon("Assets/Kitchen/Act_CDF/map/Prefab/CDF_float.prefab");
const AssetKey sweets("Assets/Kitchen/Act_CDF/map/Sprites/sweets_icon.png");
const AssetKey counter("Assets/Kitchen/Act_CDF/Fight/Prefab/ActTopbarIcon.prefab");
const AssetKey orderIcon("Assets/Kitchen/Act_CDF/Fight/Prefab/ActOrderIcon.prefab");
// CheckAct lists the candies under this type, and OnWin and ConfirmChecks find their count by it,
// so all three must use the same.
constexpr Ym_FightActType Candies{2};

// It pops up once in a run. Only from then on has it an icon, and levels have candies.
class CDFEntry final : public LateGifts, public LevelActivities {
    bool Serves(std::string_view name) const override { return name == "CDF"; }
    void AfterRestart(PopupDataConfig&) override { NewRun(); }
    void OnFinishExpired(PopupDataConfig&) override { NewRun(); }
    void NewRun() {
        // This has to come first: the reset wipes the candies and the paid marks by which due
        // steps are known.
        PayDueGifts();
        Candy().ResetData();
    }
    void PayDueGifts() override {
        // Each payment makes the next step the target. With 30 candies and needs of 10, 15 and 20,
        // the steps at 10 and 25 are paid and the one at 45 ends the loop.
        while (Candy().ExsitNotObtainedAward()) {
            const auto paid = Candy().ProcessRewards(*Candy().GetCurrentTargetRewardConfig());
            // The target would stay the same after a failed payment, and the loop would never end.
            if (!paid) return;
            PaidLate(*paid);
        }
    }
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && row.IsAvailable() && !Candy().IsCDFPopupDisplayed();
    }
    bool IsListed(const PopupDataConfig&) const override { return Candy().IsActAvailable(); }
    std::string IconKey(const PopupDataConfig&) const override { return icon; }
    bool AddScore(PopupDataConfig&, int candies) override {
        Candy().IncreaseCandy(candies);
        return true;
    }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        // A player who taps and has candies gets the rewards at once; one without any, and the
        // automatic popup, get the introduction.
        if (!automatic && Candy().GetUserCurrentCandy() > 0) return CDFRewardsPopup::Show(row);
        return PopupBase::Show<CDFPopup>(row, automatic);
    }

    // ---- in a level
    bool HasLeftIcon(const LevelStart&) const override { return Candy().IsActAvailable(); }
    void CheckAct(LevelStart& start) override {
        if (!start.params.isFlagLevel || !Candy().IsActAvailable()) return;
        start.params.m_ActDataList.push_back({.ActType = Candies,
                                              .CountType = YmEnum_ActCollectType::糖果,
                                              .WinDouble = DoublePoints::Run(),
                                              .counter = counter,
                                              .orderIcon = orderIcon});
    }
    std::vector<LevelAward> OnWin(const LevelStart&) override {
        const Ym_FightActData found = Collected(Candies);
        if (found.RealCount < 1) return {};
        // The saves get the doubled number, while the award carries the plain one and a flag for
        // the doubling: 7 collected candies add 14, and the award says 7 with ShowDoubleAni.
        Candy().IncreaseCandy(found.WinDouble ? 2 * found.RealCount : found.RealCount);
        return {
            {.rewardType = Ym_RewardType::糖果_糖果数, .count = found.RealCount, .rewardIcon = sweets, .ShowDoubleAni = found.WinDouble}};
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override {
        // The plain count, without the doubling that a win may bring.
        const int candies = Collected(Candies).RealCount;
        if (candies < 1) return {};
        return {{.Order = 130, .items = {{.Icon = sweets, .Count = candies}}}};
    }
};
// Constructing this object registers the entry; nothing else here refers to the class.
const PopupEntry::Register<CDFEntry> candyWorkshop;

} // namespace
