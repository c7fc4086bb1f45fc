/*
 * Runs the table check over two small tables full of mistakes and looks for a message about each
 * expected fault in the joined report, so one fault mustn't hide the next.
 */
#include "check/Check.h"

#include <gtest/gtest.h>

TEST(PopupTableCheck, FindsWhatIsWrongWithRows) {
    Check check;
    check.Put("Assets/Kitchen/CD/Assets/PopupDataConfig.asset", R"({"data": [
        {"id": 1, "resourceName": "Nobody"},
        {"id": 2, "resourceName": "SampleOfferLost"},
        {"id": 3, "resourceName": "SampleOffer_3", "availableLevel": "1-1-99-1", "FloatPosition": 3001},
        {"id": 4, "resourceName": "SampleOffer_4", "adt": "1,8", "expireDate": "2027-03-01", "DisplayRefreshType": 1012}]})");
    // Wrong twice: id 5 matches none of the four rows above, and February has no day 30 or 31.
    check.Put("Assets/Kitchen/CD/Assets/PopupWindows.asset", R"({"data": [{"id": 5, "months": "2", "first": 30, "last": 31}]})");
    check.Run();
    std::string all;
    for (auto& fault : check.Faults()) all += fault.Line() + "\n";
    for (auto* fault : {"0 entries serve \"Nobody\"", "SampleOfferLost.prefab", "there is no level 1-1-99-1", "row 3, priority",
                        "are no weekdays", "dates are written like", "row 4, autoTime", "has no such row", "there is no such day"})
        EXPECT_NE(all.find(fault), all.npos) << fault << " isn't among:\n" << all;
}
