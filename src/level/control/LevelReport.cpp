/*
 * Tells statistics, analytics and task counters what happens in a level. ReportStart registers a
 * reporter that reads the running level whenever its facts are asked for, and counts the start.
 * The item reports look each id up as a booster and treat the stocked id and its unlimited variant
 * differently. A paid continue is reported as a chain: what was spent, what was got for it, and
 * its use.
 */
#include "level/control/LevelReport.h"

#include "engine/core/Service.h"
#include "level/control/LevelFlow.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

using Item = GUserData::Item;
using Stats = SGameLevelStats;

namespace {
constexpr auto starts = Stats::Stat::关卡A_B总开始次数C;

// The running level, as analytics see it. It is gone once its scene is.
class TheLevelReporter final : public LevelReporter {
    std::optional<LevelFacts> Facts() override {
        auto& controller = Ym_FightManager::Instance();
        // The level's data is asked for only while its scene exists, so Facts answers none once
        // that is gone.
        Ym_FightDataManager* level = controller.FightMono() ? controller.FightData() : nullptr;
        if (!level || !level->LevelCfg) return std::nullopt;
        const CF2_1& row = *level->LevelCfg;
        const LevelId& id = level->Id;
        auto& eased = controller.Current().params.DynamicDifficultyConfig;
        LevelFacts facts{.type = level->Type, .world = id.world, .kitchen = id.kitchen, .level = row.lv, .star = row.s};
        // 0 when the level started without a difficulty record, the same as a record that changes
        // nothing.
        facts.difficulty = eased ? eased->DiffType : 0;
        facts.mode = int(row.m_enum);
        facts.modeStart = row.m1_Real;
        // Time mode counts down in a float; the other modes keep a whole number in a separate
        // field.
        facts.modeLeft = row.m_enum == Enum_CF2_1_m::时间模式 ? level->m_CurrentModeValueFloat : float(level->m_CurrentModeValueInt);
        facts.target = int(row.t_enum);
        facts.targetCount = row.t1_Real;
        facts.reached = level->m_CurrentTargetValue;
        facts.loseCondition = int(row.lc_enum_Real);
        facts.conditionBroken = controller.ConditionTriggered;
        facts.seconds = controller.FightDuration();
        facts.retries = level->m_RetryCount;
        return facts;
    }
};

// World 1, kitchen 2, level 24 gives 10000 + 2000 + 24 = 12024. Keys stay distinct only while
// kitchens are below 10 and levels below 1000. The star is not part of it and is passed beside it.
int LevelKey(const LevelId& id) { return id.world * 10000 + id.kitchen * 1000 + id.level; }
} // namespace

void ReportStart(const LevelId& id) {
    Service<LevelReporter>::Set(&Instances::Of<TheLevelReporter>());
    ZRAPro_SGameEvent::Instance().SendEvent_LevelEnter();
    Stats::Instance().Add(starts, LevelKey(id), id.star, 1);
}
// Must use the same key and star as ReportStart, or it reads another counter.
int StartsOf(const LevelId& id) { return Stats::Instance().Get(starts, false, LevelKey(id), id.star); }

namespace {
void CountTask(const Booster& booster) {
    // A booster whose task has the zero value belongs to no task and isn't counted.
    if (auto* activities = Service<LevelActivities>::Get(); activities && booster.task != Booster::Task{})
        activities->CountTask(int(booster.task), 1);
}
void ReportAnyItem() {
    using Event = StatisticsManager::Event;
    const LevelId& id = Ym_FightManager::Instance().Current().id;
    StatisticsManager::Send(Event::使用道具用户数);
    if (id.world == 1 && id.kitchen == 2 && id.level == 24 && id.star == 2)
        StatisticsManager::Send(Event::世界1餐厅2关卡24的2星使用任意道具);
}
} // namespace

void ReportItemUse(int item) {
    const Booster* booster = Booster::Find(Item(item));
    if (!booster || int(booster->item) != item) return; // an unlimited or timed one is no use of the stock
    if (booster->event) StatisticsManager::Send(StatisticsManager::Event(booster->event));
    ReportAnyItem();
    CountTask(*booster);
}

void ReportCustomerItem(int item, bool free) {
    // Free items go unreported but for this one, which counts for its task and as an item used,
    // yet not as taken from the stock.
    if (free && Item(item) != Item::糖果) return;
    if (free) {
        CountTask(*Booster::Find(Item(item)));
        return ReportAnyItem();
    }
    ReportItemUse(item);
    ReportItemsTaken({item});
}

namespace {
ZRAParam Record(std::string_view source) {
    ZRAParam record;
    record.ParseParamFight();
    return record.AddParam("res_source", source);
}
} // namespace

void ReportItemsTaken(const std::vector<int>& items) {
    ZRAParam stocked = Record("use_lv");
    std::string endless;
    bool any = false;
    for (int item : items) {
        const Booster* booster = Booster::Find(Item(item));
        if (!booster) continue;
        // The comma keeps both steps under the condition, so an entry for stocked items is sent
        // only if at least one was added. Timed variants match neither branch and enter neither
        // record.
        if (int(booster->item) == item) stocked.AddParam(booster->name, 1, true), any = true;
        else if (int(booster->unlimited) == item) endless += (endless.empty() ? "" : "_") + std::string(booster->name);
    }
    auto& analytics = ZRAPro_SGameEvent::Instance();
    if (any) analytics.SendEvent_ResourceUse(stocked);
    if (!endless.empty()) analytics.SendEvent_ResourceUse(Record("use_infinite_prop").AddParam("res_type", endless));
    // Takes the length of the whole list, so ids that were skipped above count as well.
    if (!items.empty()) StatisticsTrigger::Instance().TriggerItemUse(int(items.size()));
}

// What diamonds or an advertisement pay for is got, and used at once.
void ReportContinue(int item, const LevelContinue& paid, bool secondChance) {
    // Dereferenced unchecked: the item must be one that Booster::Find knows.
    const Booster& booster = *Booster::Find(Item(item));
    // A second chance paid with an advertisement is the one case that doesn't send the booster's
    // own event.
    if (!secondChance || !paid.watchedAd) StatisticsManager::Send(StatisticsManager::Event(booster.event));
    if (paid.diamonds < 0) return; // free
    auto& analytics = ZRAPro_SGameEvent::Instance();
    // These words go into the source names. A second chance for 10 diamonds sends use_gem_fail
    // with 10, then get_gem with one booster, then use_props_fail with one.
    std::string_view end = secondChance ? "fail" : "secondchance";
    if (paid.watchedAd) {
        ZRAParam got = Record("get_vad").AddParam("event_page", secondChance ? "vadlost" : "vadcontinue");
        analytics.SendEvent_ResourceGet(got.AddParam(booster.name, 1, true));
    } else if (paid.diamonds > 0) {
        analytics.SendEvent_ResourceUse(Record(fmt::format("use_gem_{}", end)).AddParam("gem", paid.diamonds, true));
        analytics.SendEvent_ResourceGet(Record("get_gem").AddParam(booster.name, 1, true));
    }
    // Reached by every continue that isn't free. One from the stock sends this entry alone, since
    // nothing was bought or watched for it.
    analytics.SendEvent_ResourceUse(Record(fmt::format("use_props_{}", end)).AddParam(booster.name, 1, true));
}
