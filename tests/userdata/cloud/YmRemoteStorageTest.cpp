#include "userdata/cloud/YmRemoteStorage.h"

#include "config/game/AddressableAssetManager.h"
#include "ExpectError.h"
#include "foundation/saves/YmGameUserData.h"
#include "Game.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/cloud/YmZip.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserGuideData.h"
#include "userdata/player/GUserLocalData.h"
#include "userdata/player/MainSave.h"

#include <fcntl.h>

// Every step of replacing the save is a renaming, and passes here.
static std::function<void()> s_BeforeRename;
extern "C" int rename(const char* from, const char* to) noexcept {
    if (s_BeforeRename) s_BeforeRename();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

namespace {

using Key = GUserData::Key;

class Cloud : public Game {
protected:
    Cloud() {
        Await(AddressableAssetManager::Instance().LoadTables());
        LocalPhone::Instance().Script("bind", "ok");
        LocalPhone::Instance().Ask(LocalPhone::MainClass, "bindFacebookAccount", {});
    }
    ~Cloud() override { s_BeforeRename = {}; }

    static YmRemoteStorage& Storage() { return YmRemoteStorage::Instance(); }
    static GUserData& Save() { return GUserData::Instance(); }

    static std::unique_ptr<YmKVDataBase> Uploaded(const char* slot) {
        EXPECT_TRUE(Await(Storage().OnUseLocal()));
        return OnServer(slot);
    }
    static std::unique_ptr<YmKVDataBase> OnServer(const char* slot) {
        return YmKVDataBase::FromBytes(*YmZip::GetZipBytes(YmBaseSDKManager::Instance().GetRemoteData(slot)));
    }
    static void Play(int level) {
        Save().SetConfigValueIntP1(Key::S_钻石, level);
        GUserMapData::Instance().SetLatestLevel(1, 1, level, 1);
        GUserGuideData::Instance().SetCurrentGuideId(level);
    }
    static std::string State() {
        return fmt::format("{} {} {} {} {}", Storage().IsIncomplete() ? "incomplete" : "whole", Save().GetConfigValueIntP1(Key::S_钻石),
                           GUserMapData::Instance().GetLatestLevel(), GUserGuideData::Instance().GetDataBase()->DataCount(),
                           GUserLocalData::Instance().GetDataBase()->HasKey("here"));
    }

    // What the next start finds, after a kill before each step of `work` and after its last.
    static std::vector<std::string> AfterKills(const std::function<void()>& work) {
        const Files::Path data = Files::DataFolder();
        std::vector<Files::Path> kills;
        auto kill = [&] {
            Files::Path copy = data / "kills" / std::to_string(kills.size());
            std::filesystem::create_directories(copy);
            for (auto& entry : Files::List(data))
                if (entry.filename() != "kills")
                    std::filesystem::copy(entry, copy / entry.filename(), std::filesystem::copy_options::recursive);
            kills.push_back(copy);
        };
        s_BeforeRename = kill;
        work();
        s_BeforeRename = {};
        kill();
        EXPECT_GT(kills.size(), 3u);

        std::vector<std::string> found;
        for (auto& folder : kills) {
            ResetEngine();
            Files::SetDataFolder(folder);
            YmSaveManager::StartGameServices();
            for (auto& file : Files::List(folder)) EXPECT_NE(file.extension(), ".new") << "a killed write's";
            if (std::string state = State(); found.empty() || found.back() != state) found.push_back(state);
        }
        return found;
    }
};

TEST_F(Cloud, AKillDuringARestoreLeavesAllOldFilesOrAllNewOnes) {
    Play(9);
    const std::string clouds = State();
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    Play(4);
    GUserLocalData::Instance().GetDataBase()->WriteBool("here", true);
    const std::string own = State();

    auto found = AfterKills([&] {
        EXPECT_TRUE(Await(Storage().OnUseRemote()));
        EXPECT_EQ(State(), clouds) << "nothing remembers the old save";
    });
    EXPECT_EQ(found, (std::vector{own, clouds}));
}

TEST_F(Cloud, ACopyThatWasOnlyFetchedIsNoCommitOfThisPhone) {
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    EXPECT_TRUE(Storage().HoldsOwnCommit());
    LocalPhone::Instance().PutOnServer("b2", "another phone's");
    Go([]() -> Task<> { co_await YmBaseSDKManager::Instance().SetStorageRemote(); }).Forget();
    Frame::Steps(3); // and then it is killed
    EXPECT_EQ(YmBaseSDKManager::Instance().GetData("b2"), "another phone's");
    EXPECT_FALSE(Storage().HoldsOwnCommit());
}

TEST_F(Cloud, ACommitWhoseAnswerAnOlderVersionMissedIsThisPhones) {
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    MainSave().WriteString("KEY_CLOUD_COMMIT_SENT", MainSave().ReadString("KEY_CLOUD_COMMIT_CONFIRMED"));
    MainSave().WriteString("KEY_CLOUD_COMMIT_CONFIRMED", "1777888802");
    EXPECT_TRUE(Storage().HoldsOwnCommit());
}

TEST_F(Cloud, AHuntGoesOnWhereAnOlderCopyHasNone) {
    Play(9);
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    LocalPhone::Instance().PutOnServer("a9", "");
    GUserLocalData::Instance().GetDataBase()->WriteBool("here", true);
    EXPECT_TRUE(Await(Storage().OnUseRemote()));
    EXPECT_TRUE(GUserLocalData::Instance().GetDataBase()->ReadBool("here"));
}

TEST_F(Cloud, AKillDuringAnEraseLeavesAllOrNothing) {
    Play(9);
    const std::string own = State();
    auto found = AfterKills([] { EXPECT_TRUE(Storage().ClearAllData()); });
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0], own);
    EXPECT_TRUE(found[1].ends_with(" 1_1_1_0 0 false")) << found[1];
}

TEST_F(Cloud, WhatBelongsToThisPhoneStaysOnIt) {
    YmKVDataBase& save = *Save().GetDataBase();
    Save().AddIthewTime(600, false);
    for (auto key : {"CDKEY_USE_RECORD_PREFIX_abc", "travels"}) save.WriteBool(key, true);
    auto copy = Uploaded("a0");
    for (auto key : {"CDKEY_USE_RECORD_PREFIX_abc", "k.119121", "utc.119121", "KEY_CLOUD_COMMIT_CONFIRMED"})
        EXPECT_TRUE(save.HasKey(key) && !copy->HasKey(key)) << key;
    for (auto key : {"travels", "FDD_ActTime"}) EXPECT_TRUE(copy->HasKey(key)) << key;

    Save().AddIthewTime(600, true);
    Uploaded("a0");
    EXPECT_TRUE(Await(Storage().OnUseRemote()));
    EXPECT_GT(Save().GetIthewTimeSeconds(), 600) << "unlimited lives go along once some were bought";

    YmKVDataBase& statistics = *SGameLevelStats::Instance().GetDataBase();
    SGameLevelStats::Instance().Add(SGameLevelStats::Stat(2101), 3, 1, 1);
    SGameLevelStats::Instance().Set(SGameLevelStats::Stat(2303), 4);
    const int before = statistics.DataCount();
    EXPECT_EQ(Uploaded("c0")->DataCount(), before - 1);
}

TEST_F(Cloud, ReservedLivesAreChargedInTheCopy) {
    const struct {
        int lives, reserved, expected;
    } cases[] = {{3, 2, 1}, {3, 0, 3}, {9, 0, 5}, {1, 2, 0}};
    MapDataManager::Instance().UpdateUserFightResultData(nullptr, true, false, false); // the player went straight on from a win
    for (auto [lives, reserved, expected] : cases) {
        Save().SetConfigValueIntP1(Key::S_体力, lives);
        Save().GetDataBase()->WriteInt("KEY_TEMP_THEW_COST_VALUE", reserved);
        auto copy = Uploaded("a0");
        EXPECT_EQ(copy->ReadInt("k.119004", -1), expected) << lives << " " << reserved;
        EXPECT_FALSE(copy->HasKey("KEY_TEMP_THEW_COST_VALUE"));
    }
}

TEST_F(Cloud, CommitsWaitUntilItIsSettledAndThenComeEveryHalfMinute) {
    auto commits = [] { return std::ranges::count(LocalPhone::Instance().Calls(), "commitdata", &LocalPhone::Call::method); };
    Storage().CommitToServer(true);
    Storage().SaveAllData();
    Frame::Step();
    EXPECT_EQ(Told("setData"), "");

    Await(Storage().OnUseLocal());
    Storage().AddRemoteBackgroundUpload();
    for (auto [seconds, expected] : {std::pair(59, 0), {2, 1}, {31, 2}}) {
        Away(seconds);
        EXPECT_EQ(commits(), expected);
    }
    Away(20);
    Storage().CommitToServer(true);
    Storage().CommitToServer(true);
    Frame::Step();
    for (auto [seconds, expected] : {std::pair(0, 3), {11, 3}, {31, 4}}) {
        Away(seconds);
        EXPECT_EQ(commits(), expected);
    }
}

TEST_F(Cloud, OnlyWhatWasLostComesBack) {
    const struct {
        const char *what, *committed, *then; // "": it isn't there
        int lost;                            // by the first damage or by the second
        const char *anew, *expected;
    } cases[] = {
        {"spent", "9", "2", 0, "", "2"},
        {"earned", "", "4", 0, "", "4"},
        {"lost", "9", "9", 1, "", "9"},
        {"lost, and begun anew", "1_1_12_0", "1_1_12_0", 1, "1_1_9_0", "1_1_12_0"},
        {"lost, and overtaken", "1_1_9_0", "1_1_9_0", 1, "1_1_12_0", "1_1_12_0"},
        {"a lost name, and a random one", "Ana", "Ana", 1, "Zoe", "Ana"},
        {"lost later", "9", "9", 2, "", "9"},
        {"k.119003", "120", "120", 1, "250", "320"}, // diamonds: a new player begins with 50
        {"k.119001,p1.1", "1000", "1000", 0, "1030", "1030"},
        {"k.119001,p1.2", "1000", "1000", 1, "30", "1030"},
        {"k.119102,p1.109101", "3", "3", 2, "2", "5"},
    };
    const Files::Path file = YmGameUserData::gamePersistentDataPath() / "YmLocRank.ndb";
    auto write = [&](auto value) {
        YmKVDataBase::CloseAll(file.parent_path());
        YmKVDataBase db(file);
        for (auto& c : cases)
            if (*(c.*value) && c.what[0] == 'k') db.WriteInt(c.what, std::atoi(c.*value));
            else if (*(c.*value)) db.WriteString(c.what, c.*value);
    };
    auto read = [](const YmKVDataBase& db, const char* key) {
        for (auto& entry : db.ReadAllData())
            if (entry.key == key) return entry.value;
        return std::string();
    };
    using Case = std::remove_cvref_t<decltype(cases[0])>;
    write(&Case::committed);
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    write(&Case::then);
    for (auto error : {"KeyLen长度超过62", "YmLocRank.ndb was damaged"}) ExpectError(error);
    for (int damage : {1, 2}) {
        std::string bytes = *Files::Read(file);
        for (auto& c : cases)
            if (c.lost == damage) bytes.at(bytes.find(char(std::strlen(c.what)) + std::string(c.what))) = '\xFF'; // its length
        Files::Replace(file, bytes);
        write(&Case::anew);
    }

    EXPECT_TRUE(Await(Storage().BringBack()));
    EXPECT_FALSE(Storage().IsIncomplete());
    for (auto& c : cases) {
        EXPECT_EQ(read(YmKVDataBase(file), c.what), c.expected) << c.what;
        EXPECT_EQ(read(*OnServer("c5"), c.what), c.expected) << c.what;
    }
}

TEST_F(Cloud, AKillWhileALostBalanceComesBackAddsItOnce) {
    Play(9);
    ASSERT_TRUE(Await(Storage().OnUseLocal()));
    Save().SaveAndClose();
    Files::Remove(YmGameUserData::gamePersistentDataPath() / "ud.ndb");
    SaveFolder::Examine();
    Save().AddConfigValueIntP1(Key::S_钻石, 200);
    const std::string lost = State();

    const auto found = AfterKills([] { EXPECT_TRUE(Await(Storage().BringBack())); });
    EXPECT_EQ(found, (std::vector{lost, State()}));
    EXPECT_TRUE(lost.starts_with("incomplete 250 ") && State().starts_with("whole 209 ")) << State();
}

TEST_F(Cloud, ADamagedFileDoesNotSpoilTheCloudsCopy) {
    const Files::Path file = YmGameUserData::gamePersistentDataPath() / "YmLocRank.ndb";
    YmKVDataBase(file).WriteInt("score", 7);
    EXPECT_EQ(Uploaded("c5")->ReadInt("score"), 7);
    Files::Replace(file, std::string(5000, '?'));
    EXPECT_EQ(Uploaded("c5")->ReadInt("score"), 7);

    // Mended, it stays on the phone until the player keeps it as it is.
    ExpectError("YmLocRank.ndb was damaged");
    YmKVDataBase(file).WriteInt("score", 1);
    EXPECT_TRUE(Storage().IsIncomplete());
    Storage().CommitData().Forget();
    Frame::Steps(2);
    EXPECT_EQ(OnServer("c5")->ReadInt("score"), 7);
    EXPECT_EQ(Uploaded("c5")->ReadInt("score"), 1);
    EXPECT_FALSE(Storage().IsIncomplete());
}

} // namespace
