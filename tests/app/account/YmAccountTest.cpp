/*
 * Checks how a phone's save and the copy in the cloud are reconciled. The first test feeds
 * YmAccount::Compare a table of pairs; the others go the whole way: script the phone's answers,
 * sign in, upload, harm or swap a save while the game is killed, start again and look at the
 * result. The upload has to come before the harm, since a restore takes its values from the cloud.
 * Files and server contents live on across the restarts, so a later step builds on what an earlier
 * one left.
 */
#include "app/account/YmAccount.h"

#include "app/boot/NewPlayerWipe.h"
#include "ExpectError.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "Game.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/cloud/PaidOrder.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/dev/Restart.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"

namespace {

using Account = Game;

TEST_F(Account, AsksOnlyWhereSomethingWouldBeLost) {
    using enum Belonging::Worth;
    // The level goes in twice, as globalLevel and as an Earned belonging. The kind of worth
    // matters below: Spendable diamonds may shrink without a question, Earned and Paid things may
    // not.
    auto save = [](int level, int diamonds, int stars = 0, std::initializer_list<const char*> orders = {}) {
        Belongings has = {{"level", {Earned, level}}, {"stars", {Earned, stars}}, {"diamonds", {Spendable, diamonds}}};
        for (auto* order : orders) has[order] = {Paid, 1};
        return std::optional(AccountData{.globalLevel = level, .belongings = has});
    };
    using enum YmAccount::Sync::State;
    // An account known to have no save. That differs from std::nullopt in the table, which stands
    // for a cloud whose contents are unknown and so has to lead to a question.
    const AccountData nobodys{.globalLevel = 1, .saved = false};
    const auto paid = save(3, 20, 0, {"first"}), paidTwice = save(3, 0, 0, {"first", "second"});
    // ownAndDamaged is filled by position and so depends on the order of the first two members of
    // Known.
    constexpr YmAccount::Known own{.ownCommit = true}, damaged{.incomplete = true}, ownAndDamaged{true, true};
    // In each row the phone's save comes first and the cloud's second. A cloud at level 6 counts
    // as a beginner's and is dropped without asking, even with 900 diamonds; at level 7 it is
    // asked about. A purchase lifts that exemption: the paid save is only at level 3 and still
    // leads to MustChoose.
    const struct {
        const char* why;
        // One thing more in the cloud is enough to ask, whatever the phone leads in: level 9 with
        // 50 diamonds against level 7 with 51 gives MustChoose.
        YmRemoteStorage::Summary local, remote;
        // With ownCommit the cloud holds this phone's own upload, so 51 diamonds there against 0
        // here were spent and nothing is asked. With incomplete as well, the difference may be
        // damage, and the cloud fills it in. With incomplete alone even equal saves lead to a
        // question, unless the cloud has none.
        YmAccount::Known known;
        YmAccount::Sync::State state;
    } cases[] = {
        {"a beginner's cloud", save(1, 0), save(6, 900), {}, Settled},
        {"the cloud holds a purchase", save(40, 900), paid, {}, MustChoose},
        {"this phone has it too", paidTwice, paid, {}, Settled},
        {"the cloud holds one more", paid, paidTwice, {}, MustChoose},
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
        {"another account has left a better save", save(9, 900), save(2, 20), {.anothers = true}, MustChoose},
        {"an account without a save takes none over unasked", save(9, 900), nobodys, {.anothers = true}, MustChoose},
    };
    for (auto& c : cases) EXPECT_EQ(YmAccount::Compare(c.local, c.remote, c.known), c.state) << c.why;
}

// Whatever a start finds of a save file: the cloud keeps its good copy, and the next sign-in brings that back or asks.
TEST_F(Account, NoDamageOfAnyFileReachesTheCloud) {
    using Bytes = std::string;
    // A null function means that the file is removed. The last entry blanks bytes 4288 to 8287 and
    // keeps the file's length; replace throws if the file is shorter than 4288 bytes, so the files
    // need enough values in them.
    const std::pair<const char*, Bytes (*)(const Bytes&)> damages[] = {
        {"gone", nullptr},
        {"emptied", [](const Bytes&) { return Bytes(); }},
        {"zeros", [](const Bytes& file) { return Bytes(file.size(), '\0'); }},
        {"cut", [](const Bytes& file) { return file.substr(0, 5000); }},
        {"noise", [](const Bytes& file) { return Bytes(file.size(), '?'); }},
        {"some values blank", [](const Bytes& file) { return Bytes(file).replace(1088 + 40 * 80, 4000, 4000, '\0'); }},
    };
    constexpr int Values = 100;
    auto name = [](int i) { return "star_" + std::to_string(i); }; // stays once it is there
    // Closes what is open in the folder first, so that the values go through a newly opened file.
    // With a count of 1 it adds or repairs only star_1.
    auto write = [&](const CloudSlot& slot, int count) {
        YmKVDataBase::CloseAll(slot.Path().parent_path());
        YmKVDataBase file(slot.Path());
        for (int i = 1; i <= count; ++i) file.WriteInt(name(i), i);
    };
    // Counts the values that still equal their number. They start at 1, so a value that was zeroed
    // can't pass for a sound one.
    auto soundValues = [&](Bytes file) {
        auto values = YmKVDataBase::FromBytes(std::move(file));
        int sound = 0;
        for (int i = 1; i <= Values; ++i) sound += values->ReadInt(name(i)) == i;
        return sound;
    };
    // Unpacks what the server holds for the slot, so the count tells what a restore could bring
    // back.
    auto onServer = [&](const CloudSlot& slot) {
        return soundValues(*YmZip::GetZipBytes(YmBaseSDKManager::Instance().GetRemoteData(slot.slot)));
    };

    AllowError("");
    // Both requests are needed: bind for the first sign-in, login for the later automatic ones.
    for (auto* request : {"bind", "login"}) LocalPhone::Instance().Script(request, "ok");
    GUserMapData::Instance().SetLatestLevel(1, 1, 9, 1);
    // Done before the sign-in, so that the cloud's first copy has all 100 values of every slot.
    for (const CloudSlot& slot : CloudSlot::All()) write(slot, Values);
    ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Apple)));
    // The rounds below start from a cloud and a phone that agree; otherwise their results would
    // say nothing about the damage.
    ASSERT_EQ(Await(YmAccount::Instance().CheckStorageSync()).state, YmAccount::Sync::Settled);

    // Each round goes on with the files and the server that the last one left, so every round has
    // to end with a full recovery for the next to mean anything.
    for (const CloudSlot& slot : CloudSlot::All())
        for (auto& [damage, harm] : damages)
            for (bool anotherHasPlayed : {false, true}) {
                SCOPED_TRACE(fmt::format("{} {}{}", slot.file, damage, anotherHasPlayed ? ", another phone has played" : ""));
                // The harm is done between the end of one run and the start of the next, when no
                // running game can write the sound values over it.
                Restart::Kill({.between = [&] {
                    const Bytes file = *Files::Read(slot.Path());
                    harm ? Files::Replace(slot.Path(), harm(file)) : Files::Remove(slot.Path());
                }});
                write(slot, 1); // a start without the network, which mends it
                // The file has been written to again and looks like a small healthy save. That it
                // lost values has to be remembered across this second start, or 1 value would be
                // taken for the whole save.
                Restart::Kill({});
                // The text names the slot and the damage, so it differs from what earlier rounds
                // put there.
                if (anotherHasPlayed)
                    LocalPhone::Instance().PutOnServer("b2", fmt::format("another phone's, after {} {}", slot.file, damage));

                auto& storage = YmRemoteStorage::Instance();
                const auto state = Await(YmAccount::Instance().AutoLogin()).state;
                // If the last upload is this phone's own, the cloud can only be an earlier state
                // of the same save and is brought back unasked. After another phone's upload the
                // player has to decide.
                EXPECT_EQ(state, anotherHasPlayed ? YmAccount::Sync::MustChoose : YmAccount::Sync::MustRestore);
                // Checked before anything is chosen: the sign-in by itself must not have uploaded
                // the harmed file.
                EXPECT_EQ(onServer(slot), Values);
                // The two ways out differ by state, and both must end with all 100 values on the
                // phone and in the cloud.
                EXPECT_TRUE(Await(anotherHasPlayed ? storage.OnUseRemote() : storage.BringBack()));
                EXPECT_EQ(soundValues(*Files::Read(slot.Path())), Values);
                EXPECT_EQ(onServer(slot), Values);
                // The mark has to go once the values are back, or a whole save would be treated as
                // damaged at the next sign-in.
                EXPECT_FALSE(storage.IsIncomplete());
            }
}

TEST_F(Account, WhatAnotherLetterHidesComesBack) {
    // Puts the keys listed below into the three save files; SetUpgradeStar(1, 1, 30, 2), for one,
    // makes up_1_1_30. All of it has to happen before the upload, since only what the cloud has
    // can come back.
    auto& save = GUserData::Instance();
    save.AddConfigValueIntP1(GUserData::Key::S_钻石, 70);
    save.AddConfigValueIntP2(GUserData::Key::S_金币, 2, 900);
    save.AddItemCount(GUserData::Item::超级炊具, 3);
    for (auto* mark : {"AvatarUnlockedPrefix8011", "KEY_REMOVE_INTERSTITIAL", "1200020"}) save.GetDataBase()->WriteBool(mark, true);
    GUserFightData::Instance().SetUpgradeStar(1, 1, 30, 2);
    GUserMapData::Instance().SetLevelStarNum(1, 1, 9, 3);
    for (auto* request : {"bind", "login"}) LocalPhone::Instance().Script(request, "ok");
    ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Apple)));
    ASSERT_TRUE(Await(YmRemoteStorage::Instance().OnUseLocal()));

    const std::pair<const char*, std::string> values[] = {
        {CloudSlot::KEY_GUserData, "k.119003"},
        {CloudSlot::KEY_GUserData, "k.119001,p1.2"},
        {CloudSlot::KEY_GUserData, "k.119102,p1.109101"},
        {CloudSlot::KEY_GUserData, "AvatarUnlockedPrefix8011"},
        {CloudSlot::KEY_GUserData, "KEY_REMOVE_INTERSTITIAL"},
        {CloudSlot::KEY_GUserData, "1200020"},
        {CloudSlot::KEY_GUserLevelData, "up_1_1_30"},
        {CloudSlot::KEY_GUserMapData, "star_1_1_9"},
    };
    for (auto& [slot, key] : values) {
        const Files::Path file = CloudSlot::Find(slot)->Path();
        Restart::Kill({.between = [&] {
            std::string bytes = *Files::Read(file);
            // Changes only the key's first byte, so star_1_1_9 turns into ?tar_1_1_9 while the
            // file keeps its length. The value is still there but under a name nobody asks for.
            // Were the key absent, replace would throw instead of letting the test pass.
            Files::Replace(file, bytes.replace(bytes.find(key), 1, "?"));
        }});
        EXPECT_EQ(Await(YmAccount::Instance().AutoLogin()).state, YmAccount::Sync::MustRestore) << key;
        EXPECT_TRUE(Await(YmRemoteStorage::Instance().BringBack()));
        // Reads the file itself rather than the open database, to show that the key is back on
        // disk.
        EXPECT_TRUE(YmKVDataBase::FromBytes(*Files::Read(file))->HasKey(key)) << key;
    }
}

// It is the page that each commit writes to, so the likeliest to be lost.
TEST_F(Account, OrdersOfTheBlankPageThatHeldTheCommitsComeBack) {
    for (auto* request : {"bind", "login"}) LocalPhone::Instance().Script(request, "ok");
    ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Apple)));
    // This first upload leaves the commit's record in the file before the order is written, so
    // that the order's record comes to lie behind it.
    ASSERT_TRUE(Await(YmRemoteStorage::Instance().OnUseLocal()));
    const std::string order = PaidOrder::Key(PaidOrder::Delivered, "order-1");
    GUserData::Instance().GetDataBase()->WriteString(order, PaidOrder::Text("diamonds", "order-1"));
    // Uploads again so that the cloud has the order too; without this there would be nothing to
    // bring back.
    ASSERT_TRUE(Await(YmRemoteStorage::Instance().OnUseLocal()));

    const Files::Path file = CloudSlot::Find(CloudSlot::KEY_GUserData)->Path();
    Restart::Kill({.between = [&] {
        std::string bytes = *Files::Read(file);
        const size_t from = bytes.find("KEY_CLOUD_COMMIT_CONFIRMED") - 2, to = bytes.find(order) + 318; // whole records
        // Both are unsigned, so an order lying before the commit would make the length wrap round.
        // The assertion leaves only this lambda, not the test.
        ASSERT_LT(from, to);
        // Puts in as many zeros as it takes out, so all that follows stays at its offset.
        Files::Replace(file, bytes.replace(from, to - from, to - from, '\0'));
    }});
    EXPECT_EQ(Await(YmAccount::Instance().AutoLogin()).state, YmAccount::Sync::MustRestore);
    EXPECT_TRUE(Await(YmRemoteStorage::Instance().BringBack()));
    EXPECT_TRUE(GUserData::Instance().GetDataBase()->HasKey(order));
}

TEST_F(Account, NoHealthySavePassesForDamaged) {
    // The cases are plain function pointers, so their lambdas can't capture; as a constexpr, Item
    // can be named in them all the same.
    constexpr auto Item = GUserData::Item::超级炊具;
    const struct {
        const char* what;
        void (*happens)();
    } cases[] = {
        {"its last item was used", [] { GUserData::Instance().AddItemCount(Item, -1); }},
        {"its last upload is older", [] { GUserData::Instance().AddItemCount(GUserData::Item::双倍收入, 1); }},
        {"a beginner's was wiped", [] { WipeSaveOfNewPlayer(); }},
        {"it was erased",
         [] {
             // The cloud's copy goes first, and the phone's is cleared only if that worked.
             auto& storage = YmRemoteStorage::Instance();
             EXPECT_TRUE(Await(storage.DeleteRemoteData()) && storage.ClearAllData());
         }},
        {"another phone's was fetched, and never took its place",
         [] {
             auto others = YmKVDataBase::FromBytes("");
             others->WriteInt("star_1_1_1", 1);
             // Every slot gets the same foreign save, and the check entry after them makes it look
             // like another phone's upload.
             for (const CloudSlot& slot : CloudSlot::All())
                 LocalPhone::Instance().PutOnServer(slot.slot, YmZip::GetZipString(others->GetBytes()));
             LocalPhone::Instance().PutOnServer(CloudSlot::KEY___SyncCheck__, "another phone's");
             // The fetch is started but not awaited. It gets three frames, and then the kill below
             // ends the run.
             Go([]() -> Task<> { co_await YmBaseSDKManager::Instance().SetStorageRemote(); }).Forget();
             Frame::Steps(3);
         }},
    };
    for (auto* request : {"bind", "login"}) LocalPhone::Instance().Script(request, "ok");
    for (auto& c : cases) {
        // Empties both sides, so no case inherits a save or a mark from the one before. Exactly
        // one item is then added, which the first case takes back to 0.
        Files::Remove(Files::DataFolder() / "server");
        YmGameUserData::ClearCurrentDataFile();
        GUserData::Instance().AddItemCount(Item, 1);
        ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Apple)));
        ASSERT_TRUE(Await(YmRemoteStorage::Instance().OnUseLocal()));
        c.happens();
        Restart::Kill({});
        // Neither the check of the files nor the remembered mark may report damage; either one
        // would bring the cloud's values back over a legitimate change.
        EXPECT_FALSE(SaveFolder::FoundDamage() || SaveFileState::AnyIncomplete()) << c.what;
    }
}

TEST_F(Account, OnlyTheFirstSignInIsReportedAsSuch) {
    LocalPhone::Instance().Script("bind", "ok");
    for (auto network : {YmAccount::Network::Apple, YmAccount::Network::Facebook}) {
        // Not awaited: a single frame has to be enough for the sign-in, and likewise for the
        // sign-out below.
        YmAccount::Instance().Login(network).Forget();
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "social-1");
        YmAccount::Instance().LogoutFacebook().Forget();
        Frame::Step();
        EXPECT_EQ(YmAccount::Instance().UserId(), "");
    }
    // Both rounds sign in with success, so a missing "facebook" means that the second was not
    // reported as a first.
    const std::string told = Told("trackZRAUserSetOnceEvent");
    EXPECT_NE(told.find("apple"), told.npos);
    EXPECT_EQ(told.find("facebook"), told.npos);
}

} // namespace
