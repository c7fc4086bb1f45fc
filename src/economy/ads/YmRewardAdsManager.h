#pragma once
#include "economy/ads/RewardAdsDataConfig.h"
#include "economy/services/Adverts.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

#include <span>

struct AdsEvent;

// Plays a video where its row allows one, or spends a chance to skip it. Each request is paid at most once, and its end told
// exactly once. What nobody can use any more becomes a chance to skip the next video.
class YmRewardAdsManager final : public SingleTon<YmRewardAdsManager> {
public:
    using Done = Adverts::Done;
    using Pay = Adverts::Pay;
    using Show = Adverts::Show;

    bool TestRewardAdsMode = false, AlwaysShowSkipAdsTips = false, AlwaysCachedRewardAds = false; // for developers
    Listeners<> OnRewardAdsStatusChanged;                                                         // the phone has a video now, or no longer

    // ---- places
    static std::span<const RewardAdsDataConfig> RewardAdsDataConfigs(); // none until the tables are loaded
    static const RewardAdsDataConfig* RowOf(VideoPlace place);
    bool IsRewardPositionAvailable(VideoPlace place) const;
    static std::int64_t GetRewardPositionLeftCoolingTime(VideoPlace place);
    static std::int64_t GetRewardPositionLatestWatchTime(VideoPlace place);
    bool IsChannelRewardAvailable() const;
    static bool CheckSpecialCondition(VideoPlace) { return true; }
    static void ReportButton(VideoPlace place); // analytics: it is on the screen

    Subscription ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed = {}, Done begun = {}, bool test = false);

    // ---- rewards without the video
    static int GetSkipRewardAdsChanceCount();
    static void ReduceSkipRewardAdsChanceCount(int count);
    static void AddSkipRewardAdsChanceCount(int count);

private:
    struct Flow {
        VideoPlace place;
        Pay pay;
        Show show;
        Done onClosed, onBegun;
        bool skipped = false, shown = false, rewarded = false; // for a chance; it has begun; it is counted
    };
    using FlowRef = std::shared_ptr<Flow>;

    FlowRef m_Latest;
    std::vector<FlowRef> m_Played; // what the phone was asked for; the last one stays after its end, as its reward may be late
    bool RewardAvailable = false;
    Subscription m_OnAdsEvent;

    void Init() override;
    Task<> Run(FlowRef flow);
    Task<> Play(FlowRef flow);
    Task<> OnDelayRewardTestCallback(FlowRef flow);
    void OnAdsEvent(const AdsEvent& event);
    void OnNativeAdsRewarded(const FlowRef& flow, bool needInvokeClose);
    static void OnNativeRewardAdsClosed(Flow& flow);
    static void Grant(Flow& flow);
};
