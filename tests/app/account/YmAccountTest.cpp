#include "app/account/YmAccount.h"

#include "Game.h"

namespace {

using Account = Game;

TEST_F(Account, AsksOnlyWhereSomethingWouldBeLost) {
    auto save = [](int level, int diamonds) { return std::optional(AccountData{.globalLevel = level, .dimaond = diamonds}); };
    const struct {
        const char* why;
        YmRemoteStorage::Summary local, remote;
        bool ownCommit, asks;
    } cases[] = {
        {"a beginner's cloud", save(1, 0), save(6, 900), false, false},
        {"the cloud is ahead", save(6, 50), save(7, 50), false, true},
        {"the same", save(7, 50), save(7, 50), false, false},
        {"the phone is ahead", save(9, 50), save(7, 50), false, false},
        {"the cloud is richer", save(9, 50), save(7, 51), false, true},
        {"they were spent", save(7, 0), save(7, 51), true, false},
        {"levels are never spent", save(1, 50), save(7, 50), true, true},
        {"nobody knows what it holds", save(90, 50), std::nullopt, true, true},
    };
    for (auto& c : cases) EXPECT_EQ(YmAccount::MustAsk(c.local, c.remote, c.ownCommit), c.asks) << c.why;
}

TEST_F(Account, OnlyTheFirstSignInIsReportedAsSuch) {
    LocalPhone::Instance().Script("bind", "ok");
    for (auto network : {YmAccount::Network::Apple, YmAccount::Network::Facebook}) {
        YmAccount::Instance().Login(network);
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "social-1");
        YmAccount::Instance().LogoutFacebook({});
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "");
    }
    const std::string told = Told("trackZRAUserSetOnceEvent");
    EXPECT_NE(told.find("apple"), told.npos);
    EXPECT_EQ(told.find("facebook"), told.npos);
}

} // namespace
