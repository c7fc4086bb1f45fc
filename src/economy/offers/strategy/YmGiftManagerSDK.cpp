/*
 * Picks the packs a player is offered, from the table's rows and a saved record of purchases and
 * showings. Init loads both and groups pointers to the rows by kind; until then queries find no
 * rows. A query goes to the rule of its kind, and the special offer's state lies in the record's
 * gift20 fields: quiet hours, a running window, a pause, then a new draw. PaySuccess logs a
 * purchase and, if it was a special offer, draws the next at once; otherwise it leaves a flag for
 * the next query.
 */
#include "economy/offers/strategy/YmGiftManagerSDK.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "foundation/saves/YmGameUserData.h"

namespace {

constexpr int FirstTier = 3, QuietHours = 12, DaysInATier = 7, MostRedraws = 101;

// In cents over seven days: 999 and more give tier 1, 499 to 998 tier 2, 1 to 498 tier 3, nothing
// tier 4.
int TierOf(int centsInAWeek) { return centsInAWeek > 998 ? 1 : centsInAWeek > 498 ? 2 : centsInAWeek > 0 ? 3 : 4; }

} // namespace

// The result is nullopt so that a function with an optional result can log its reason and leave in
// one statement.
template <class... Args>
std::nullopt_t YmGiftManagerSDK::Explain(fmt::format_string<Args...> why, Args&&... args) const {
    if (m_DebugMode) Log::Warning(why, std::forward<Args>(args)...);
    return std::nullopt;
}

void YmGiftManagerSDK::Init(std::string_view jsonAssets, DateTime now, bool debugMode, std::filesystem::path savefile) {
    m_DebugMode = debugMode;
    m_SaveFile = std::move(savefile);
    m_GiftConfigData.LoadJsonFromString(jsonAssets, YmGiftConfig::Key);
    if (m_GiftConfigData.data.empty()) Log::Error("[YmGiftManagerSDK]无法解析数据");
    // The lists point into m_GiftConfigData, so they have to be rebuilt whenever that is loaded.
    CachedGiftConfig.clear();
    for (const YmGiftConfig& row : m_GiftConfigData.data) {
        // RowOf finds the first row with an id, so a later duplicate isn't its own match. It is
        // still cached and can be offered, but a lookup by its id gives the first.
        if (RowOf(row.id) != &row) Log::Warning("[YmGiftManagerSDK]有礼包ID,{},重复！请检查配置表！", row.id);
        CachedGiftConfig[row.t_enum].push_back(&row);
    }
    LoadData(now); // also without a table: the next purchase would else overwrite the earlier ones
}

// Ids below 1 stand for no row, so a gift20id of 0 gives null even if the table had such a row.
const YmGiftConfig* YmGiftManagerSDK::RowOf(int id) const {
    auto row = std::ranges::find(m_GiftConfigData.data, id, &YmGiftConfig::id);
    return id < 1 || row == m_GiftConfigData.data.end() ? nullptr : &*row;
}

std::vector<DGift> YmGiftManagerSDK::GetActiveGiftConfigList(int worldId, int kitchenId, int levelId, DateTime now, Kind giftType) {
    // Called for its loading: the rules below use m_YmRecordHelper without checking that it is
    // there.
    GetRecordHelper(now);
    if (CachedGiftConfig[giftType].empty()) return {};
    const Asker asker{worldId, kitchenId, levelId, now};
    if (giftType == Kind::新手礼包) return NovicePacks(asker);
    if (giftType == Kind::去广告礼包) return RemoveAdsPacks(asker);
    auto offer = giftType == Kind::限时特惠 ? SpecialOffer(asker) : std::nullopt;
    return offer ? std::vector{*offer} : std::vector<DGift>();
}

void YmGiftManagerSDK::PaySuccess(int worldId, int kitchenId, int levelId, int ammount, int giftId, DateTime now) {
    YmRecordHelper& record = GetRecordHelper(now);
    // The purchase enters the record before Retier sums the week, so it counts towards the new
    // tier.
    YmPayRecord& paid = record.pdata.emplace_back();
    paid.amount = ammount;
    paid.giftid = giftId;
    paid.SetDate(now);

    const YmGiftConfig* bought = RowOf(giftId);
    // A product without a row counts as something else bought. The flag waits for SpecialOffer,
    // while a special offer is settled here, which also covers a flag still set.
    record.gift20needupdate = !bought || bought->t_enum != Kind::限时特惠;
    if (!record.gift20needupdate) {
        Retier(now);
        const YmGiftConfig* next = GetGift_限时特惠_Lv({worldId, kitchenId, levelId, now});
        // With 0, the asking after the quiet hours finds no row and goes straight to
        // OfferAfterPause.
        record.gift20id = next ? next->id : 0;
        if (next) record.SetGift20Date(now);
        record.SetGift20BuyDate(now);
    }
    SaveData();
}

// ---------------------------------------------------------------- packs for novices, and those that end the ads

YmGiftManagerSDK::Rows YmGiftManagerSDK::OpenRows(Kind kind, const Asker& asker) {
    // A copy, since erasing from the cached list would lose the rows for every later asker.
    Rows rows = CachedGiftConfig[kind];
    std::erase_if(rows, [&](auto* row) { return !row->IsOpenAt(asker.world, asker.kitchen, asker.level); });
    return rows;
}

std::vector<DGift> YmGiftManagerSDK::NovicePacks(const Asker& asker) {
    std::vector<DGift> offers;
    for (const YmGiftConfig* row : OpenRows(Kind::新手礼包, asker)) {
        bool first = false;
        // The first asking fixes the start: with cd1 at 24, a pack first asked for at 08:00 ends
        // at 08:00 the next day, however often it is asked for.
        offers.push_back({.id = row->id, .exp = m_YmRecordHelper->GetOrUpdateGiftShowDate(row->id, asker.now, first).AddHours(row->cd1)});
    }
    SaveData();
    return offers;
}

// Those that are always offered, and of the others one a day, until the last stays.
std::vector<DGift> YmGiftManagerSDK::RemoveAdsPacks(const Asker& asker) {
    std::vector<DGift> offers;
    std::vector<int> inTurn;
    for (const YmGiftConfig* row : OpenRows(Kind::去广告礼包, asker)) {
        if (row->a == 1) offers.push_back({.id = row->id});
        else inTurn.push_back(row->id);
    }
    if (inTurn.empty()) return offers;
    std::ranges::sort(inTurn);
    if (!m_YmRecordHelper->GetGiftAdDate()) m_YmRecordHelper->SetGiftAdDate(asker.now);
    // Calendar dates are compared, not hours: a start at 23:50 makes 00:10 already day 1. With ids
    // 11, 12 and 13, day 0 gives 11, day 1 gives 12 and later days 13; the clamp also turns a
    // negative count, from a clock set back, into 0.
    int days = (asker.now.Date() - m_YmRecordHelper->GetGiftAdDate()->Date()).Days();
    offers.push_back({.id = inTurn[std::clamp(days, 0, int(inTurn.size()) - 1)]});
    return offers;
}

// ---------------------------------------------------------------- the special offer

std::optional<DGift> YmGiftManagerSDK::SpecialOffer(const Asker& asker) {
    YmRecordHelper& record = *m_YmRecordHelper;
    // This comes before the flag is taken, so a purchase made during the quiet hours still changes
    // the tier after them.
    if (DateTime quiet = record.GetGift20BuyDate().AddHours(QuietHours); asker.now < quiet)
        return Explain("[限时特惠] 购买礼包后12小时不会有新的礼包，下次展示时间：{}", quiet.Text());
    // Taking the flag clears it, so one purchase leads to one new draw. It is checked before the
    // tier because Retier can also give a tier to a player who has none.
    if (std::exchange(record.gift20needupdate, false)) return OfferAfterPurchase(asker);
    if (!record.gift20lv) return FirstOffer(asker);

    if (const YmGiftConfig* row = RowOf(record.gift20id)) {
        bool needSave = false;
        // With cd1 at 24 and cd2 at 12, a row shown on Monday at 10:00 is offered until Tuesday
        // 10:00, nothing is until 22:00, and then a new one is drawn.
        DateTime end = record.GetOrUpdateGiftShowDate(row->id, asker.now, needSave).AddHours(row->cd1), next = end.AddHours(row->cd2);
        if (needSave) SaveData();
        if (end >= asker.now) return DGift{row->id, row->l, end};
        if (next >= asker.now) return Explain("[限时特惠] 礼包展示结束，需要等待{}小时，下次展示时间：{}", row->cd2, next.Text());
    }
    return OfferAfterPause(asker);
}

std::optional<DGift> YmGiftManagerSDK::FirstOffer(const Asker& asker) {
    // Set before the draw, which reads the tier from the record. It goes back to 0 when nothing
    // fits, so that the next asking starts here again and not with a lower tier.
    m_YmRecordHelper->gift20lv = FirstTier;
    if (const YmGiftConfig* row = GetGift_限时特惠_Lv(asker)) {
        m_YmRecordHelper->SetGift20Date(asker.now);
        return Begin(*row, asker.now);
    }
    m_YmRecordHelper->gift20lv = 0;
    SaveData();
    return Explain("[限时特惠] 第一次刷新礼包，第{}档礼包，未随机到可展示的礼包", FirstTier);
}

std::optional<DGift> YmGiftManagerSDK::OfferAfterPurchase(const Asker& asker) {
    Retier(asker.now);
    if (const YmGiftConfig* row = GetGift_限时特惠_Lv(asker)) {
        m_YmRecordHelper->SetGift20Date(asker.now);
        return Begin(*row, asker.now);
    }
    // Without a pick the new tier is still kept. gift20id stays as it was, so the next asking goes
    // on with the former row's window.
    SaveData();
    return Explain("[限时特惠] [购买过非特惠礼包]当前第{}档礼包，未随机到可展示的礼包", m_YmRecordHelper->gift20lv);
}

std::optional<DGift> YmGiftManagerSDK::OfferAfterPause(const Asker& asker) {
    YmRecordHelper& record = *m_YmRecordHelper;
    // The tier holds for seven days from when it was given, provided a row is on record. After
    // that 3 becomes 4, and 4 stays 4; the new date starts another week.
    bool keepsTier = record.GetGift20Date() >= asker.now.AddDays(-DaysInATier) && record.gift20id >= 1;
    if (!keepsTier) {
        record.gift20lv = std::min(record.gift20lv + 1, YmRecordHelper::LastTier);
        record.SetGift20Date(asker.now);
        SaveData();
    }
    if (const YmGiftConfig* row = GetGift_限时特惠_Lv(asker)) return Begin(*row, asker.now);
    return Explain("[限时特惠] [{}]当前第{}档礼包，未随机到可展示的礼包", keepsTier ? "7日内" : "连续7日无付费，降档", record.gift20lv);
}

DGift YmGiftManagerSDK::Begin(const YmGiftConfig& row, DateTime now) {
    m_YmRecordHelper->gift20id = row.id;
    // A row that was shown before still has its old start, whose window is over, so the start is
    // overwritten and not just looked up. Reading it back gives the same end that later askings
    // work out.
    m_YmRecordHelper->UpdateGiftShowDate(row.id, now);
    SaveData();
    bool needSave = false;
    return {row.id, row.l, m_YmRecordHelper->GetOrUpdateGiftShowDate(row.id, now, needSave).AddHours(row.cd1)};
}

const YmGiftConfig* YmGiftManagerSDK::GetGift_限时特惠_Lv(const Asker& asker) {
    const YmRecordHelper& record = *m_YmRecordHelper;
    const int tier = record.gift20lv;
    Rows rows = CachedGiftConfig[Kind::限时特惠];
    // Narrows the rows and tells whether none is left. The chain below stops at the first filter
    // that empties them, so the logged reason is the one that decided.
    auto noneLeftWithout = [&](auto unfit) {
        std::erase_if(rows, unfit);
        return rows.empty();
    };

    if (noneLeftWithout([&](auto* row) { return row->l != tier; })) Explain("[限时特惠] 第{}档礼包，没有配置数据", tier);
    else if (noneLeftWithout([&](auto* row) { return !row->IsOpenAt(asker.world, asker.kitchen, asker.level); }))
        Explain("[限时特惠] 第{}档礼包，当前{}-{}-{}，没有可展示的礼包", tier, asker.world, asker.kitchen, asker.level);
    else if (noneLeftWithout([&](auto* row) { return row->cd3 > 0 && record.WasBoughtAfter(row->id, asker.now.AddDays(-row->cd3)); }))
        Explain("[限时特惠] 第{}档礼包，当前档位礼包都被购买处于冷却时间内", tier);
    if (rows.empty()) return nullptr;

    const YmGiftConfig* pick = Random::Shared().Pick(rows);
    // Avoids the row offered last. The bound is needed because a single fitting row would be drawn
    // forever; it is then offered again.
    for (int again = 0; again < MostRedraws && pick->id == record.gift20id; ++again) pick = Random::Shared().Pick(rows);
    return pick;
}

// A purchase never moves a player down, and lifts one from the last tier to the second at least.
void YmGiftManagerSDK::Retier(DateTime now) {
    int& tier = m_YmRecordHelper->gift20lv;
    int target = TierOf(m_YmRecordHelper->GetLast7DayPayAmount(now));
    // From tier 3, 500 cents in the week lead to 2. From tier 2, 100 cents would mean 3, but the
    // smaller number wins and it stays 2. From tier 4, or none, the same 100 cents give 2.
    tier = std::min(target, tier == 0 || tier == YmRecordHelper::LastTier ? 2 : tier);
}

std::vector<DGift> YmGiftManagerSDK::GetActiveGiftConfigList_Debug_限时特惠(DateTime now) {
    YmRecordHelper& record = GetRecordHelper(now);
    Rows rows = CachedGiftConfig[Kind::限时特惠];
    if (rows.empty()) return {};
    std::erase_if(rows, [&](auto* row) { return row->l != record.gift20lv; });
    if (record.gift20id < 1) Log::Warning("[限时特惠Debug] 当前没有展示的礼包！");
    else if (!record.gift20lv) Log::Warning("[限时特惠Debug] 无效礼包档次！");
    else if (rows.empty()) Explain("[限时特惠Debug] 第{}档礼包，没有配置数据", record.gift20lv);
    if (record.gift20id < 1 || !record.gift20lv || rows.empty()) return {};

    std::ranges::sort(rows, {}, &YmGiftConfig::id);
    auto current = std::ranges::find(rows, record.gift20id, &YmGiftConfig::id);
    // The last row is followed by the first, and so is a current row that isn't in this tier.
    const YmGiftConfig& next = **(rows.end() - current > 1 ? current + 1 : rows.begin());
    bool needSave = false;
    // The exchange hands over the replaced row's id, so the end counts from that row's start, with
    // the new row's hours.
    DateTime shown = record.GetOrUpdateGiftShowDate(std::exchange(record.gift20id, next.id), now, needSave);
    SaveData();
    return {{next.id, next.l, shown.AddHours(next.cd1)}};
}

// ---------------------------------------------------------------- its file

std::filesystem::path YmGiftManagerSDK::SaveFile() const {
    return m_SaveFile.empty() ? YmGameUserData::gamePersistentDataPath() / "__pr.jdb" : m_SaveFile;
}

YmRecordHelper& YmGiftManagerSDK::GetRecordHelper(DateTime now) {
    if (!m_YmRecordHelper) LoadData(now);
    return *m_YmRecordHelper;
}

void YmGiftManagerSDK::LoadData(DateTime now) {
    auto text = Files::Read(SaveFile());
    // An absent file reads as an empty object and gives a fresh record. Text that can't be parsed
    // is logged and put aside first. Either way a record exists afterwards, which GetRecordHelper
    // relies on.
    m_YmRecordHelper = YmRecordHelper::Parse(text.value_or("{}"), now);
    if (!m_YmRecordHelper) {
        Log::Error("[礼包策略] 未加载到任何存储数据: {} is damaged", SaveFile().filename().string());
        Files::SetAside(SaveFile());
        m_YmRecordHelper.emplace();
    } else if (m_DebugMode) {
        Log::Info("[礼包策略] 载入存储的数据，当前特惠礼包：{}档", m_YmRecordHelper->gift20lv);
    }
    if (std::error_code unknown; !std::filesystem::exists(SaveFile(), unknown)) Files::Replace(SaveFile(), "{}");
}

void YmGiftManagerSDK::SaveData() const { Files::Replace(SaveFile(), m_YmRecordHelper->Text()); }
