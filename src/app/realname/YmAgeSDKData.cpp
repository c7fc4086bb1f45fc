/*
 * Keeps the record of the verified player and of the month's payments in one JSON file. Save
 * writes the fields that Describe names, and Load reads the same names back. Payments are one sum
 * with a moment of its month, so a new month needs no reset: PaidIn just stops counting the old
 * sum.
 */
#include "app/realname/YmAgeSDKData.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "foundation/saves/YmGameUserData.h"

#include <nlohmann/json.hpp>

static const DateTime epoch(1970, 1, 1);
static Files::Path File() { return YmGameUserData::authenticationPersistentDataPath() / "ymagesdk_ud.json"; }

// Load reads these names by hand, so a name changed only here makes each saved record look
// damaged.
void YmAgeSDKData::Describe(Fields& f) {
    f("username", &username), f("userid", &userid), f("state", &state), f("paydateLong", &paydateLong), f("payamount", &payamount);
}

// By hand: the usual reader would quote what it can't read.
YmAgeSDKData YmAgeSDKData::Load() {
    auto text = Files::Read(File());
    if (!text) return {};
    try {
        const Json json = Json::parse(*text);
        // Follows the order of the struct's fields. A missing name or a wrong type throws and
        // lands below.
        return {json.at("username"), json.at("userid"), json.at("state"), json.at("paydateLong"), json.at("payamount")};
    } catch (const Json::exception&) {
        Log::Error("the real-name record is damaged; the player is asked again");
        return {};
    }
}

void YmAgeSDKData::Save() const { Files::Replace(File(), WriteJsonText(*this, true), Files::Readers::Owner); }

int YmAgeSDKData::PaidIn(DateTime month) const {
    const DateTime first(month.Year(), month.Month(), 1);
    auto secondsOf = [](DateTime time) { return std::int64_t((time - epoch).TotalSeconds()); };
    // The month runs up to, but not including, the first second of the next. May 2024 is
    // 1714521600 to 1717199999.
    return paydateLong >= secondsOf(first) && paydateLong < secondsOf(first.AddMonths(1)) ? payamount : 0;
}

void YmAgeSDKData::AddPayment(int amount, DateTime now) {
    // Comes before paydateLong changes, since PaidIn still needs the old date. After 3000 in
    // April, 500 in May gives 500, and 700 more gives 1200.
    payamount = PaidIn(now) + amount;
    paydateLong = std::int64_t((DateTime(now.Year(), now.Month(), 1) - epoch).TotalSeconds());
}
