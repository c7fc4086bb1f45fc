/*
 * Checks what reaches the help desk from the game: tags and figures about the player as JSON, the
 * language code, and the section of the FAQ. Told holds the arguments of the calls so far, one to
 * a line.
 */
#include "userdata/support/YmAIHelper.h"

#include "foundation/tables/YmGameConfigManager.h"
#include "Game.h"
#include "userdata/player/GUserData.h"

using HelpDesk = Game;

TEST_F(HelpDesk, LearnsWhoAsks) {
    // The upper end belongs to its band: 100 is still in 1 and 101 in 2, as 1000 is in 4 and 1001
    // in 5.
    for (auto [diamonds, band] : {std::pair{100, 1}, {101, 2}, {200, 2}, {500, 3}, {1000, 4}, {1001, 5}}) {
        GUserData::Instance().SetConfigValueIntP1(GUserData::Key::S_钻石, diamonds);
        YmAIHelper::Instance().UpdateUserInfo("setting");
        EXPECT_TRUE(Told("updateUserInfo")
                        .ends_with(fmt::format(
                            R"({{"tag":"free,gem{},shop1,ori_setting","customData":{{"recharge":0,"shop":1,"gem":{},"ori":"setting"}}}})"
                            "\n",
                            band, diamonds)))
            << Told("updateUserInfo");
    }
    for (auto language : {"ptbr", "ger", "ko"}) YmAIHelper::Instance().UpdateLanguage(language);
    EXPECT_EQ(Told("updateLanguage"), "pt\nen\nko\n");
}

TEST_F(HelpDesk, IsSilentWhereThereIsNone) {
    Service<SupportDesk>::Get()->ShowFaqSections("E001");
    // The channel changes between the two calls, so E002 must leave no trace.
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_Android_CN);
    Service<SupportDesk>::Get()->ShowFaqSections("E002");
    EXPECT_EQ(Told("showFaqSections"), "E001\n");
}
