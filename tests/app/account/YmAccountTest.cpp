#include "app/account/YmAccount.h"

#include "Game.h"

namespace {

using Account = Game;

TEST_F(Account, AsksOnlyWhereSomethingWouldBeLost) {
    auto save = [](int level, int diamonds, int stars = 0) {
        return std::optional(AccountData{.globalLevel = level, .allStars = stars, .dimaond = diamonds});
    };
    using enum YmAccount::Sync::State;
    const AccountData nobodys{.globalLevel = 1, .dimaond = 50, .saved = false};
    constexpr YmAccount::Known own{.ownCommit = true}, damaged{.incomplete = true}, ownAndDamaged{true, true};
    const struct {
        const char* why;
        YmRemoteStorage::Summary local, remote;
        YmAccount::Known known;
        YmAccount::Sync::State state;
    } cases[] = {
        {"a beginner's cloud", save(1, 0), save(6, 900), {}, Settled},
        {"the cloud is ahead", save(6, 50), save(7, 50), {}, MustChoose},
        {"the same", save(7, 50), save(7, 50), {}, Settled},
        {"the phone is ahead", save(9, 50), save(7, 50), {}, Settled},
        {"the cloud is richer", save(9, 50), save(7, 51), {}, MustChoose},
        {"the cloud has more stars", save(9, 90, 8), save(9, 50, 20), {}, MustChoose},
        {"they were spent", save(7, 0), save(7, 51), own, Settled},
        {"levels are never spent", save(1, 50), save(7, 50), own, MustChoose},
        {"nobody knows what it holds", save(90, 50), std::nullopt, own, MustChoose},
        {"the cloud fills the gaps", save(8, 0), save(7, 51), ownAndDamaged, MustRestore},
        {"also a beginner's", save(1, 20), save(2, 20), ownAndDamaged, MustRestore},
        {"another phone has played on", save(7, 50), save(7, 50), damaged, MustChoose},
        {"a damaged save is all there is", save(7, 50), nobodys, damaged, Settled},
    };
    for (auto& c : cases) EXPECT_EQ(YmAccount::Compare(c.local, c.remote, c.known), c.state) << c.why;
}

TEST_F(Account, OnlyTheFirstSignInIsReportedAsSuch) {
    LocalPhone::Instance().Script("bind", "ok");
    for (auto network : {YmAccount::Network::Apple, YmAccount::Network::Facebook}) {
        YmAccount::Instance().Login(network).Forget();
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "social-1");
        YmAccount::Instance().LogoutFacebook().Forget();
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "");
    }
    const std::string told = Told("trackZRAUserSetOnceEvent");
    EXPECT_NE(told.find("apple"), told.npos);
    EXPECT_EQ(told.find("facebook"), told.npos);
}

} // namespace
