/*
 * Keeps what was paid and shown, answers questions about it by date, and turns it into JSON text
 * and back. Dates are kept as text; RecordDate also holds the value parsed from it. Text and Parse
 * must name the same keys, so a new field belongs in both, or it is lost at the next load.
 */
#include "economy/offers/strategy/YmRecordHelper.h"

#include "engine/frame/Time.h"

#include <nlohmann/json.hpp>

namespace {

using Record = nlohmann::ordered_json;

std::optional<DateTime> Read(const std::string& text) { return DateTime::Parse(text, "yyyy-MM-dd HH:mm:ss"); }
// A date never set counts as the start of 2022, so that spans measured from it, such as the quiet
// hours, have long run out.
DateTime ReadOrLongAgo(const std::string& text) { return Read(text).value_or(DateTime(2022, 1, 1)); }

} // namespace

void RecordDate::SetDate(DateTime date) {
    datetime = date.Text();
    // The value is parsed back from the text, so it equals what a reload would give.
    ParseDate();
}

bool RecordDate::ParseDate() const { return (m_Value = Read(datetime)).has_value(); }

DateTime RecordDate::GetDateTime() const {
    // The substitute is kept, so later calls give the same time; the saved text stays unchanged.
    if (!m_Value && !ParseDate()) m_Value = Time::Clock();
    return *m_Value;
}

// ---------------------------------------------------------------- purchases

int YmRecordHelper::GetLast7DayPayAmount(DateTime now) const {
    // Summed in 64 bits, as several large amounts could overflow an int; the result is then held
    // between 0 and the largest int.
    std::int64_t sum = 0;
    for (DateTime from = now.AddDays(-7); const YmPayRecord& paid : pdata)
        if (paid.GetDateTime() >= from) sum += paid.amount;
    return int(std::clamp<std::int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

bool YmRecordHelper::WasBoughtAfter(int product, DateTime time) const {
    return std::ranges::any_of(pdata, [&](const YmPayRecord& paid) { return paid.giftid == product && paid.GetDateTime() > time; });
}

// ---------------------------------------------------------------- dates

DateTime YmRecordHelper::GetGift20Date() const { return ReadOrLongAgo(gift20date); }
DateTime YmRecordHelper::GetGift20BuyDate() const { return ReadOrLongAgo(gift20buydate); }
DateTime YmRecordHelper::GetGift20NextDate() const { return ReadOrLongAgo(gift20nextdate); }
std::optional<DateTime> YmRecordHelper::GetGiftAdDate() const { return Read(adday); }

DateTime YmRecordHelper::GetOrUpdateGiftShowDate(int id, DateTime now, bool& needSave) {
    auto shown = std::ranges::find(giftstates, id, &YmGiftState::giftid);
    // True just when an entry is about to be added, which tells the caller to save.
    needSave = shown == giftstates.end();
    if (!needSave) return shown->GetDateTime();
    UpdateGiftShowDate(id, now);
    // The id was unknown, so UpdateGiftShowDate has appended its entry and it is the last.
    return giftstates.back().GetDateTime();
}

void YmRecordHelper::UpdateGiftShowDate(int id, DateTime now) {
    auto shown = std::ranges::find(giftstates, id, &YmGiftState::giftid);
    // One entry per id: a repeated showing moves the date of the existing one, which keeps the
    // list from growing.
    YmGiftState& state = shown == giftstates.end() ? giftstates.emplace_back() : *shown;
    state.giftid = id;
    state.SetDate(now);
}

// ---------------------------------------------------------------- as text

std::string YmRecordHelper::Text() const {
    Record payments = Record::array(), showings = Record::array();
    for (auto& paid : pdata) payments.push_back({{"amount", paid.amount}, {"datetime", paid.datetime}, {"giftid", paid.giftid}});
    for (auto& shown : giftstates) showings.push_back({{"giftid", shown.giftid}, {"datetime", shown.datetime}});
    return Record{{"pdata", payments},
                  {"giftstates", showings},
                  {"adday", adday},
                  {"gift20lv", gift20lv},
                  {"gift20id", gift20id},
                  {"gift20date", gift20date},
                  {"gift20buydate", gift20buydate},
                  {"gift20nextdate", gift20nextdate},
                  {"gift20needupdate", gift20needupdate}}
        .dump();
}

std::optional<YmRecordHelper> YmRecordHelper::Parse(std::string_view text, DateTime now) try {
    const Record file = Record::parse(text);
    // A missing key leaves the field's default. A value that can't be converted throws, and the
    // whole text then counts as unreadable.
    auto take = [](const Record& from, const char* key, auto& field) { field = from.value(key, field); };
    YmRecordHelper record;
    for (const Record& entry : file.value("pdata", Record::array())) {
        YmPayRecord paid;
        take(entry, "amount", paid.amount);
        take(entry, "datetime", paid.datetime);
        take(entry, "giftid", paid.giftid);
        // ParseDate is asked first because GetDateTime would give an unreadable date the present
        // time, and an old payment would count as made this week.
        if (paid.ParseDate() && paid.GetDateTime() > now.AddYears(-1)) record.pdata.push_back(std::move(paid));
    }
    for (const Record& entry : file.value("giftstates", Record::array())) {
        YmGiftState& shown = record.giftstates.emplace_back();
        take(entry, "giftid", shown.giftid);
        take(entry, "datetime", shown.datetime);
    }
    take(file, "adday", record.adday);
    take(file, "gift20lv", record.gift20lv);
    take(file, "gift20id", record.gift20id);
    take(file, "gift20date", record.gift20date);
    take(file, "gift20buydate", record.gift20buydate);
    take(file, "gift20nextdate", record.gift20nextdate);
    take(file, "gift20needupdate", record.gift20needupdate);
    // An unknown tier becomes 0, which sends the next query to the first offer.
    if (record.gift20lv < TopTier || record.gift20lv > LastTier) record.gift20lv = 0;
    return record;
} catch (const Record::exception&) { return std::nullopt; }
