#pragma once
#include "engine/frame/DateTime.h"

#include <vector>

// A date of the record: its text is saved, its value is read from that once.
class RecordDate {
public:
    std::string datetime;

    void SetDate(DateTime date);
    bool ParseDate() const;
    DateTime GetDateTime() const; // one that can't be read is the phone's time at the first asking

private:
    mutable std::optional<DateTime> m_Value;
};

struct YmPayRecord : RecordDate {
    int amount = 0, giftid = 0; // US cents; the product
};

struct YmGiftState : RecordDate { // when an offer's window began
    int giftid = 0;
};

// What was paid and what was offered: all that lies in the strategy's save file.
class YmRecordHelper {
public:
    static constexpr int TopTier = 1, LastTier = 4;

    std::vector<YmPayRecord> pdata;
    std::vector<YmGiftState> giftstates;
    std::string adday;              // from which the packs that end the ads take turns
    int gift20lv = 0, gift20id = 0; // the special offer's tier and row; 0: none yet
    std::string gift20date, gift20buydate, gift20nextdate;
    bool gift20needupdate = false; // something else was bought, which may change the tier

    int GetLast7DayPayAmount(DateTime now) const;
    bool WasBoughtAfter(int product, DateTime time) const;

    DateTime GetGift20Date() const; // when the tier was last given
    DateTime GetGift20BuyDate() const;
    DateTime GetGift20NextDate() const;
    void SetGift20Date(DateTime date) { gift20date = date.Text(); }
    void SetGift20BuyDate(DateTime date) { gift20buydate = date.Text(); }
    void SetGift20NextDate(DateTime date) {
        gift20nextdate = date.Text();
        gift20needupdate = true;
    }
    bool Gift20NeedUpdate() const { return gift20needupdate; }
    std::optional<DateTime> GetGiftAdDate() const;
    void SetGiftAdDate(DateTime date) { adday = date.Text(); }

    DateTime GetOrUpdateGiftShowDate(int id, DateTime now, bool& needSave);
    void UpdateGiftShowDate(int id, DateTime now);

    std::string Text() const;
    static std::optional<YmRecordHelper> Parse(std::string_view text, DateTime now); // without what was paid over a year ago
};
