#pragma once
#include "engine/scene/Fields.h"

#define REWARD_AD_POSITIONS(X) \
    X(免费钻石, 101) \
    X(任务栏固定视频点位, 102) \
    X(免费金币, 103) \
    X(设备食材加速, 104) \
    X(装修物, 105) \
    X(结算翻倍, 106) \
    X(失败后加时加顾客, 107) \
    X(失败复活, 108) \
    X(关卡前道具, 109) \
    X(转盘视频点位, 110) \
    X(神秘礼盒, 111) \
    X(体力恢复, 112) \
    X(每日任务刷新, 113) \
    X(挑战模式结算翻倍, 115) \
    X(游艇活动重玩, 116) \
    X(七日礼包补签, 117)
NAMED_ENUM(Enum_RewardAdsDataConfig_PositionType, REWARD_AD_POSITIONS)                      // VideoPlace has those that a button asks for
#define REWARD_AD_CONDITIONS(X) X(默认, 0) X(首次出现在1_8_1关结算页, 101) X(完成1_5_1关, 102) // always; once 1-1-8, once 1-1-5 is won
NAMED_ENUM(Enum_RewardAdsDataConfig_f, REWARD_AD_CONDITIONS)
#define REWARD_AD_EFFECTS(X) \
    X(无, 0) X(立即升级完成_剩余时间减半, 101) X(金币翻倍_p1, 102) X(时间10s_顾客1, 103) X(重试道具, 104) X(随机道具_g1, 105) X(钞票翻倍_g1, 106)
NAMED_ENUM(Enum_RewardAdsDataConfig_g, REWARD_AD_EFFECTS)

// A place where a video is offered: how often a day, with what pause, and from which level on. Its views lie in the main save.
struct RewardAdsDataConfig {
    int id = 0;
    int maxDisplayCountPerDay = 0, maxDisplayCountPerDay_Paid = 0; // 0: no limit
    int duration = 0;                                              // minutes of pause after a view
    Enum_RewardAdsDataConfig_PositionType PositionType_enum{};
    Enum_RewardAdsDataConfig_f f_enum{};
    int p1a = 0, p1b = 0; // its reward is drawn from [p1a, p1b)

    // ---- carried, not read
    int p2a = 0, p2b = 0, p3a = 0, p3b = 0, p4a = 0, p4b = 0;
    Enum_RewardAdsDataConfig_g g_enum{};
    int g1 = 0, g2 = 0, g3 = 0, g4 = 0, g5 = 0;

    void Describe(Fields& f);

    bool IsAvailable() const; // may begin a new day
    int GetMaxDisplayCountPerDay() const;
    void UpdateDisplayCountAndTimestamp() const; // a video was watched
    int GetCurrentDayDisplayCount() const;
    std::int64_t GetLeftCoolingTime() const; // seconds
    std::int64_t GetLatestWatchTime() const; // 0: none today

private:
    std::string CountKey() const { return "DisplayPrefix_" + std::to_string(id); }
    std::string StampKey() const { return "LatestDisplayPrefix" + std::to_string(id); }
    bool WasWatchedToday() const;
    bool IsReached() const;
};
