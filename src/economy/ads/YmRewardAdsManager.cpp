#include "economy/ads/YmRewardAdsManager.h"

#include "config/game/TableRows.h"
#include "config/rewards/DailyTaskConfig.h"
#include "economy/ads/ATTGuidePopup.h"
#include "economy/ads/SkipAdsOffer.h"
#include "economy/ads/YmAdsManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/core/Log.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "level/control/LevelActivities.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/OperationLoading.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

namespace {
using Statistic = StatisticsManager::Event;

const TextId NoVideoNow{9100025};
constexpr std::string_view KEY_USER_REWARD_COUNT = "KEY_USER_REWARD_COUNT";
constexpr auto SkipChance = Reward::Item::免看广告;
constexpr int WatchVideosTask = int(Enum_DailyTaskConfig_TaskType::观看激励广告数量);
constexpr int PatienceMs = 10000, SimulatedMs = 2000;

const std::map<int, Statistic> Milestones = {
    {1, Statistic::累计观看1次激励性视频用户},   {2, Statistic::累计观看2次激励性视频用户},   {3, Statistic::累计观看3次激励性视频用户},
    {5, Statistic::累计观看5次激励性视频用户},   {7, Statistic::累计观看7次激励性视频的用户}, {10, Statistic::累计观看10次激励性视频用户},
    {20, Statistic::累计观看20次激励性视频用户},
};

// What analytics call a place.
std::string_view CurrentZraEventPage(VideoPlace place) {
    constexpr std::string_view pages[] = {
        "vadgem",   "vaddecotask", "vadcoin", "vadspeedup", "vaddeco", "vaddouble",          "vadlost",   "vadcontinue", "vadfronttool",
        "vadwheel", "vadgift",     "vadlife", "vadtask",    "",        "vadchallengedouble", "vadreplay", "resign_7_day"};
    std::size_t index = std::size_t(place) - std::size_t(VideoPlace::FreeDiamonds);
    return index < std::size(pages) ? pages[index] : "";
}

void Report(VideoPlace place, std::string_view status, const AdsEvent* event = nullptr) {
    ZRAParam record;
    record.AddParam("event_page", CurrentZraEventPage(place));
    if (event) record.AddParam("ads_platform", event->adPlatform);
    ZRAPro_SGameEvent::Instance().SendEvent_VideoAd(record.AddParam("ads_status", status));
}

void CountReward() {
    StatisticsManager::Send(Statistic::广告观看次数);
    YmKVDataBase& save = MainSave();
    int total = save.ReadInt(KEY_USER_REWARD_COUNT) + 1;
    save.WriteInt(KEY_USER_REWARD_COUNT, total);
    if (auto* tasks = Service<LevelActivities>::Get()) tasks->CountTask(WatchVideosTask, 1);
    ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_ADD, ZRAParam().AddParam("total_ad_cnt", 1));
    if (auto milestone = Milestones.find(total); milestone != Milestones.end()) StatisticsManager::Send(milestone->second);
}

bool IsIOS() { return YmGameConfigManager::Instance().IsIOS(); }
} // namespace

void YmRewardAdsManager::Init() {
    m_OnAdsEvent = YmAdsManager::Instance().AdsDelegate.Add([this](const AdsEvent& event) { OnAdsEvent(event); });
}

// ---------------------------------------------------------------- places

std::span<const RewardAdsDataConfig> YmRewardAdsManager::RewardAdsDataConfigs() {
    return TableRows<RewardAdsDataConfig>("RewardAdsDataConfig");
}

const RewardAdsDataConfig* YmRewardAdsManager::RowOf(VideoPlace place) {
    for (const RewardAdsDataConfig& row : RewardAdsDataConfigs())
        if (int(row.PositionType_enum) == int(place)) return &row;
    return nullptr;
}

bool YmRewardAdsManager::IsRewardPositionAvailable(VideoPlace place) const {
    auto* row = RowOf(place);
    return row && row->IsAvailable() && (IsIOS() || IsChannelRewardAvailable());
}

std::int64_t YmRewardAdsManager::GetRewardPositionLeftCoolingTime(VideoPlace place) {
    return RowOf(place) ? RowOf(place)->GetLeftCoolingTime() : 0;
}
std::int64_t YmRewardAdsManager::GetRewardPositionLatestWatchTime(VideoPlace place) {
    return RowOf(place) ? RowOf(place)->GetLatestWatchTime() : 0;
}
bool YmRewardAdsManager::IsChannelRewardAvailable() const { return AlwaysCachedRewardAds || YmAdsManager::Instance().hasVideoAds(); }
void YmRewardAdsManager::ReportButton(VideoPlace place) { Report(place, "show_button"); }

// ---------------------------------------------------------------- a request

Subscription YmRewardAdsManager::ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed, Done begun, bool test) {
    auto flow = std::make_shared<Flow>(Flow{place, std::move(pay), std::move(show), std::move(closed), std::move(begun)});
    bool simulated = (test || TestRewardAdsMode) && YmGameConfigManager::DebugMode();
    if (!simulated && !(RowOf(place) && RowOf(place)->IsAvailable())) {
        OnNativeRewardAdsClosed(*flow);
        return {};
    }
    if (FlowRef earlier = std::exchange(m_Latest, flow)) OnNativeRewardAdsClosed(*earlier);
    (simulated ? OnDelayRewardTestCallback(flow) : Run(flow)).Forget();
    return Subscription([flow] { flow->show = nullptr, flow->onClosed = flow->onBegun = nullptr; });
}

Task<> YmRewardAdsManager::Run(FlowRef flow) {
    bool skips = GetSkipRewardAdsChanceCount() > 0;
    if (!skips && IsIOS() && !IsChannelRewardAvailable()) {
        if (!ATTGuidePopup::NeedShowATTGuide()) FloatTips::ShowTips(NoVideoNow());
        co_await ATTGuidePopup::Show(ATTGuidePopup::NoVideo);
        co_return OnNativeRewardAdsClosed(*flow);
    }
    if (auto* offer = Service<SkipAdsOffer>::Get(); offer && offer->NeedShowTips()) {
        bool bought = co_await offer->ShowTips();
        if (bought || flow != m_Latest) co_return OnNativeRewardAdsClosed(*flow);
    }
    if (!skips) co_return Play(flow).Forget();
    flow->skipped = true;
    OnNativeAdsRewarded(flow, true);
}

Task<> YmRewardAdsManager::Play(FlowRef flow) {
    std::erase_if(m_Played, [](const FlowRef& earlier) { return earlier->shown; });
    m_Played.push_back(flow);
    YmAdsManager::Instance().showVideoAds();
    Report(flow->place, "request_show_ad");
    co_await Milliseconds(PatienceMs);
    if (!flow->shown) OnNativeRewardAdsClosed(*flow);
}

Task<> YmRewardAdsManager::OnDelayRewardTestCallback(FlowRef flow) {
    OperationLoading::Show("慌啥子慌~等到起!!!!");
    co_await Milliseconds(SimulatedMs);
    OperationLoading::Remove();
    Log::Info("[激励视频]测试回调：{}", NameOf(Enum_RewardAdsDataConfig_PositionType(flow->place)));
    OnNativeAdsRewarded(flow, true);
}

void YmRewardAdsManager::OnAdsEvent(const AdsEvent& event) {
    using enum YmAdsEventType;
    Log::Info("YmRewardAdsManager OnAdsEvent YmAdsType:{}-- YmAdsEventType:{}", NameOf(event.type), NameOf(event.eventType));
    if (event.type != YmAdsType::VIDEO) return;
    if (bool ready = YmAdsManager::Instance().hasVideoAds(); std::exchange(RewardAvailable, ready) != ready)
        OnRewardAdsStatusChanged.Call();

    // It doesn't say whose video it is: the latest request is served first, and an earlier one by the next video.
    if (event.eventType == AD_SHOW && m_Played.size() > 1 && m_Played.back()->shown) m_Played.pop_back();
    if (m_Played.empty()) return;
    const FlowRef flow = m_Played.back();
    if (event.eventType == AD_FAILED) m_Played.pop_back(); // the next video is an earlier one's
    if (event.eventType == AD_CLOSE || event.eventType == AD_FAILED) OnNativeRewardAdsClosed(*flow);
    if (event.eventType == AD_CLICK) Report(flow->place, "click_ad", &event);
    if (event.eventType == AD_SHOW) {
        flow->shown = true;
        if (Done begun = std::exchange(flow->onBegun, nullptr)) Safely("a video's beginning", begun);
        StatisticsManager::Send(Statistic::广告展示总次数);
        Report(flow->place, "show_ad", &event);
    }
    if (event.eventType == AD_REWARD && !flow->rewarded) {
        OnNativeAdsRewarded(flow, false);
        Report(flow->place, "complete_ad", &event);
    }
}

void YmRewardAdsManager::OnNativeAdsRewarded(const FlowRef& flow, bool needInvokeClose) {
    flow->rewarded = true;
    Grant(*flow);
    ATTGuidePopup::ShowAfterVideo().Forget();
    if (needInvokeClose) OnNativeRewardAdsClosed(*flow);
}

// The view is counted, or its chance spent, in the step that books the reward.
void YmRewardAdsManager::Grant(Flow& flow) {
    Show show = std::exchange(flow.show, nullptr);
    std::optional<Receipt> paid;
    const bool saved = AllOrNothing::Write([&] {
        if (auto* row = RowOf(flow.place)) row->UpdateDisplayCountAndTimestamp();
        if (flow.skipped) ReduceSkipRewardAdsChanceCount(1);
        if (flow.pay) Safely("a video's reward", [&] { paid = flow.pay(); });
        else if (show) paid = Receipt(); // its page does the rest
        if (!paid) {
            show = nullptr;
            paid = Booking::Give("video without a use", {.items = {{SkipChance, 1}}});
        }
        CountReward();
    });
    if (!saved || !paid) return;
    if (show) Safely("a video's reward", [&] { show(*paid); });
    else if (!paid->given.lives) CommonRewardDialog::ShowReward(*paid).Forget(); // the bar has a life already
}

void YmRewardAdsManager::OnNativeRewardAdsClosed(Flow& flow) {
    if (Done closed = std::exchange(flow.onClosed, nullptr)) Safely("a video's end", closed);
}

// ---------------------------------------------------------------- chances to skip

int YmRewardAdsManager::GetSkipRewardAdsChanceCount() { return GUserData::Instance().GetItemCount(SkipChance); }

void YmRewardAdsManager::ReduceSkipRewardAdsChanceCount(int count) {
    count = std::min(count, GetSkipRewardAdsChanceCount());
    if (count > 0) Booking::Pay("skipped video", {.items = {{SkipChance, count}}});
}

void YmRewardAdsManager::AddSkipRewardAdsChanceCount(int count) {
    if (count > 0) Booking::Give("skip chances", {.items = {{SkipChance, count}}});
}
