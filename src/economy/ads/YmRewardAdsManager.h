#pragma once
#include "economy/ads/RewardAdsDataConfig.h"
#include "economy/services/Adverts.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

#include <span>

struct AdsEvent;

// Plays a video where its row allows one, or spends a chance to skip it. It counts views and grants nothing: each request
// tells the one who made it, at most once of the reward and exactly once of its end.
class YmRewardAdsManager final : public SingleTon<YmRewardAdsManager> {
public:
    using Done = Adverts::Done;

    bool TestRewardAdsMode = false, AlwaysShowSkipAdsTips = false, AlwaysCachedRewardAds = false; // for developers
    Listeners<> OnRewardAdsStatusChanged;                                                         // the phone has a video now, or no longer
    Listeners<VideoPlace> OnUnclaimedReward;                                                      // whoever asked for it doesn't listen

    // ---- places
    static std::span<const RewardAdsDataConfig> RewardAdsDataConfigs(); // none until the tables are loaded
    static const RewardAdsDataConfig* RowOf(VideoPlace place);
    bool IsRewardPositionAvailable(VideoPlace place) const;
    static std::int64_t GetRewardPositionLeftCoolingTime(VideoPlace place);
    static std::int64_t GetRewardPositionLatestWatchTime(VideoPlace place);
    bool IsChannelRewardAvailable() const;
    static bool CheckSpecialCondition(VideoPlace) { return true; }
    static void ReportButton(VideoPlace place); // analytics: it is on the screen

    Subscription ShowRewardAds(VideoPlace place, Done rewarded, Done closed = {}, Done begun = {}, bool test = false);

    // ---- rewards without the video
    static int GetSkipRewardAdsChanceCount();
    static void ReduceSkipRewardAdsChanceCount(int count);
    static void AddSkipRewardAdsChanceCount(int count);

private:
    struct Flow {
        VideoPlace place;
        Done onRewarded, onClosed, onBegun;
        bool played = false, shown = false, rewarded = false; // the phone was asked; it has begun; it is counted
    };
    using FlowRef = std::shared_ptr<Flow>;

    FlowRef m_Latest; // stays after its end: a late reward is still its own
    bool RewardAvailable = false;
    Subscription m_OnAdsEvent;

    void Init() override;
    Task<> Run(FlowRef flow);
    Task<> Play(FlowRef flow);
    Task<> OnDelayRewardTestCallback(FlowRef flow);
    void OnAdsEvent(const AdsEvent& event);
    void OnNativeAdsRewarded(const FlowRef& flow, bool needInvokeClose);
    static void OnNativeRewardAdsClosed(Flow& flow);
    void Grant(Flow& flow);
};
