#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/candyworkshop/CDFProgress.h"
#include "activities/candyworkshop/CDFRewardTipView.h"
#include "activities/frame/EventPage.h"
#include "activities/frame/level/Collecting.h"
#include "activities/frame/rewards/RewardTrack.h"
#include "economy/calendar/LateGifts.h"
#include "economy/calendar/PopupEntry.h"
#include "level/control/LevelStart.h"
#include "ui/words/TextId.h"

namespace {

const AssetKey rules("Assets/Kitchen/Act_CDF/map/Prefab/CDF_tips.prefab");

// Shows the candy machine, and thereby begins a run.
class CDFPopup final : public EventPage {
    DIALOG(CDFPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF.prefab")
public:
    static EventRules::Sheet HowToPlay() { return {rules, CDFDataManager::KEY_CDF_GUIDE}; }

    void OnShowed() override {
        EventPage::OnShowed();
        CDFDataManager::Instance().SetCDFPopupDisplayed(true);
        ShowRulesOnce().Forget();
    }

    void OnClosed() override {
        PopupEntry::RebuildIcons();
        EventPage::OnClosed();
    }

private:
    Child<CDFProgress> _progress{this, "Bg/bar"};
    Tap _btnStart{this, "Bg/btn_start", &CDFPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnDataAssigned() override {
        _progress->UpdateView();
        if (auto* target = CDFDataManager::Instance().GetCurrentTargetRewardConfig()) CDFDataManager::Report("expo", target->level - 1);
    }
};

const TextId Sweets{9612106};

// All steps of the Candy Workshop. It pays nothing: the icon does.
class CDFRewardsPopup final : public EventPage {
    DIALOG(CDFRewardsPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF_Reward.prefab")

    Child<CDFProgress> _progress{this, "Bg/bar"};
    Child<RewardTrack> m_Track{this, "Bg/track"};
    Tap _btnStart{this, "Bg/btn_start", &CDFRewardsPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return CDFPopup::HowToPlay(); }

    void OnDataAssigned() override {
        using enum RewardTrackCell::State;
        auto& candy = CDFDataManager::Instance();
        const auto rows = candy.RewardConfigs();
        std::vector<RewardTrack::Step> steps;
        auto ahead = Current;
        int reached = 0;
        for (const CDFRewardConfig* row : rows) {
            steps.push_back({.reward = row->Gift(),
                             .state = row->IsAwardObtained() ? Taken : std::exchange(ahead, Locked),
                             .number = row->level,
                             .caption = Sweets(row->heart)});
            reached += candy.isAwardAvailable(*row);
        }
        m_Track->SetSteps(steps);
        m_Track->Bar().SetPercent(m_Track->PercentAt(reached + 1), true);
        m_Track->CentreOn(reached);
        m_Track->m_OnTap = [this, rows](int step) {
            if (rows[size_t(step)]->GivesDoublePoints()) CDFRewardTipView::ShowTips(&m_Track->Cell(step).Card()).Forget();
        };
        _progress->UpdateView();
    }

    void OnInputMask() override { CDFRewardTipView::RemoveTips(); }

public:
    static Task<> Show(PopupDataConfig& row) { return Open<CDFRewardsPopup>(row, false); }

    void OnConfig() override {
        EventPage::OnConfig();
        OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
    }
};

const AssetKey icon("Assets/Kitchen/Act_CDF/map/Prefab/CDF_float.prefab");
const AssetKey sweets("Assets/Kitchen/Act_CDF/map/Sprites/sweets_icon.png");
const AssetKey counter("Assets/Kitchen/Act_CDF/Fight/Prefab/ActTopbarIcon.prefab");
const AssetKey orderIcon("Assets/Kitchen/Act_CDF/Fight/Prefab/ActOrderIcon.prefab");
constexpr Ym_FightActType Candies{2};

// It pops up once in a run. Only from then on has it an icon, and levels have candies.
class CDFEntry final : public LateGifts, public LevelActivities {
    bool Serves(std::string_view name) const override { return name == "CDF"; }
    void AfterRestart(PopupDataConfig&) override { NewRun(); }
    void OnFinishExpired(PopupDataConfig&) override { NewRun(); }
    void NewRun() {
        PayDueGifts();
        Candy().ResetData();
    }
    void PayDueGifts() override {
        while (Candy().ExsitNotObtainedAward()) {
            const auto paid = Candy().ProcessRewards(*Candy().GetCurrentTargetRewardConfig());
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
        Candy().IncreaseCandy(found.WinDouble ? 2 * found.RealCount : found.RealCount);
        return {
            {.rewardType = Ym_RewardType::糖果_糖果数, .count = found.RealCount, .rewardIcon = sweets, .ShowDoubleAni = found.WinDouble}};
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override {
        const int candies = Collected(Candies).RealCount;
        if (candies < 1) return {};
        return {{.Order = 130, .items = {{.Icon = sweets, .Count = candies}}}};
    }
};
const PopupEntry::Register<CDFEntry> candyWorkshop;

} // namespace
