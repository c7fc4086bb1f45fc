/*
 * Checks what the start does to the save on the phone: whom the wipe spares, what a save of the
 * old version brings, and what the player is told when nothing can be written. The fixture passes
 * the boot moments itself, so most tests call the wipe or OldSave::Settle directly; the last two
 * open SMainStart to check the messages and the order of the steps. The mark of the start video
 * serves as a probe, since a wipe removes it.
 */
#include "app/boot/NewPlayerWipe.h"
#include "app/boot/OldSave.h"

#include "app/boot/SMainStart.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "foundation/saves/YmGameUserData.h"
#include "Game.h"
#include "platform/phone/SDKMessageHandler.h"
#include "ui/messages/FloatTips.h"
#include "ui/messages/MessageTips.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/saves/KilledSaves.h"
#include "userdata/start/BootMoment.h"

class SaveAtStart : public Game {
protected:
    SaveAtStart() {
        // Lets whatever waits for a boot moment run, without opening the start screen.
        BootMoment::PassAll().Forget();
        Frame::For(0.5f);
    }
    static GUserData& Save() { return GUserData::Instance(); }
    static GUserMapData& Map() { return GUserMapData::Instance(); }
    static int Diamonds() { return Save().GetConfigValueIntP1(GUserData::Key::S_钻石); }

    static Files::Path OldFolder() { return YmGameUserData::gameOldVersionPersistentDataPath(); }
    // Writes an old save with only the values that decide about the gift. Without a kitchen its
    // key is left out altogether, which is not the same as a first kitchen. The database is local,
    // so it is closed before anyone reads the folder.
    static void LayOldSave(std::optional<int> kitchen, int level, bool paid) {
        YmKVDataBase old(OldFolder() / "ud.ndb");
        if (kitchen) old.WriteInt("k.119010", *kitchen);
        old.WriteInt("k.119011", level);
        old.WriteBool("StatisticsPrefix_1_all_all_iap_pay", paid);
    }
};

TEST_F(SaveAtStart, IsWipedOnlyForWhoHasNothingToLose) {
    // Each row gives one trace of progress alone, since any single one has to be enough to keep
    // the save. The border lies at the second level: three stars on the first are still wiped, one
    // star on the second is kept.
    const struct {
        const char* player;
        bool stays;
        void (*has)();
    } cases[] = {
        {"is new", false, [] {}},
        {"won the first level", false, [] { Map().SetLevelStarNum(1, 1, 1, 3), Map().SetLatestLevel(1, 1, 2, 1); }},
        {"won the second", true, [] { Map().SetLevelStarNum(1, 1, 2, 1); }},
        {"has only a later star left", true, [] { Map().SetLevelStarNum(1, 2, 7, 1); }},
        {"has only the latest level left", true, [] { Map().SetLatestLevel(1, 2, 1, 1); }},
        {"has only the count of wins left", true,
         [] { StatisticsManager::Instance().IncreaseEventCount(StatisticsCountEventType::累计通关主线关卡数, 6); }},
        {"bought an upgrade", true, [] { GUserFightData::Instance().SetUpgradeStar(1, 1, 30, 2); }},
        {"paid", true, [] { StatisticsManager::Instance().IncreaseEventCount(StatisticsCountEventType::付费次数, 1); }},
        {"redeemed a gift code", true,
         [] { SDKMessageHandler::Instance().Receive("HandleCDKEYSuccess", R"({"data": {"cdkey": "A", "type": {"data": []}}})"); }},
        {"got the old save's gift", true, [] { LayOldSave(10002, 0, false), OldSave::Settle(); }},
        {"has a damaged map file, which an earlier start mended", true,
         [] {
             // The file has to be closed before it is replaced. Loading then mends it, and closing
             // again leaves a file that looks sound but empty. The player must still not be taken
             // for a new one.
             Map().SaveAndClose();
             Files::Replace(YmGameUserData::gamePersistentDataPath() / "umapdata.ndb", "half a file");
             ExpectError("umapdata.ndb was damaged");
             Map().Load();
             Map().SaveAndClose();
         }},
    };
    for (auto& c : cases) {
        YmGameUserData::ClearCurrentDataFile();
        // Set before the case's own action, so that its survival shows whether the wipe held back.
        Save().SetPlayedStartVideo(true);
        c.has();
        WipeSaveOfNewPlayer();
        EXPECT_EQ(Save().PlayedStartVideo(), c.stays) << "who " << c.player;
    }
}

TEST_F(SaveAtStart, AnOldSaveBringsItsGiftOnce) {
    // In kitchen 10001, level 2000020 brings nothing and 2000021 brings 50 diamonds. Kitchen 10002
    // brings 50 at any level, here 0, and a payment raises that to 250 and removes the
    // interstitials. Payment alone brings nothing, and neither does a high level without a
    // kitchen.
    const struct {
        std::optional<int> kitchen;
        int level;
        bool paid;
        int diamonds;
    } cases[] = {
        {10001, 2000020, true, 0}, {std::nullopt, 2000099, true, 0}, {10002, 0, false, 50}, {10001, 2000021, false, 50},
        {10002, 0, true, 250},
    };
    for (auto& c : cases) {
        YmGameUserData::ClearCurrentDataFile();
        int before = Diamonds();
        for (int start = 0; start < 2; ++start) { // the second as after a kill before the folder was gone
            LayOldSave(c.kitchen, c.level, c.paid);
            // The old folder is laid again for the second round, but the gift must not be given
            // again. The folder goes in both rounds, also where there was no gift.
            EXPECT_EQ(OldSave::Settle().has_value(), c.diamonds > 0 && start == 0);
            EXPECT_FALSE(std::filesystem::exists(OldFolder()));
        }
        EXPECT_EQ(Diamonds() - before, c.diamonds);
        EXPECT_EQ(Save().IsInterstitialRemoved(), c.diamonds == 250);
    }
    YmGameUserData::ClearCurrentDataFile();
    ExpectError("the old save can't be read");
    // Settling an unreadable save gives nothing, and it must leave the folder for a later try.
    Files::Replace(OldFolder() / "ud.ndb", "half a file");
    EXPECT_FALSE(OldSave::Settle());
    EXPECT_TRUE(std::filesystem::exists(OldFolder())) << "it may yet be read";

    // Another value's name is damaged: what decides is there.
    Files::Remove(OldFolder());
    LayOldSave(10002, 0, true);
    std::string bytes = *Files::Read(OldFolder() / "ud.ndb");
    // Spoils the first byte of the level's key. The kitchen is 10002, which earns the gift without
    // the level, so the error is logged and the gift still comes.
    bytes[bytes.find("k.119011")] = '\xE9';
    Files::Replace(OldFolder() / "ud.ndb", bytes);
    ExpectError("ReadKey");
    EXPECT_TRUE(OldSave::Settle());
    EXPECT_TRUE(Save().IsInterstitialRemoved());
}

TEST_F(SaveAtStart, AFullDiskIsToldOnceAndItsEndToo) {
    ExpectError("No space left on device");
    // Makes each write fail as on a full disk, until the hook is emptied again.
    s_BeforeWrite = [] { return false; };
    for (int tries = 0; tries < 3; ++tries) {
        EXPECT_FALSE(Save().GetDataBase()->WriteInt("n", tries));
        Frame::For(1);
        auto* message = YmUIDialogManager::GetDialog<MessageTips>();
        // The dialog may come only at the first of the three failures. It is closed there, so that
        // one opened later would be noticed.
        ASSERT_EQ(!message, tries > 0);
        if (message) message->OnEscapePressed();
    }
    s_BeforeWrite = {};
    EXPECT_FALSE(Scene::Find<FloatTips>());
    // The test writes nothing more itself: the game has to find out within these 9 seconds that
    // there is space again.
    Frame::For(9);
    EXPECT_TRUE(Scene::Find<FloatTips>());
}

TEST_F(SaveAtStart, ThePlayerReadsWhyNothingCanBeSaved) {
    const Files::Path saves = YmGameUserData::gamePersistentDataPath();
    // Opens the start, expects the message with this title and closes it, after which the game
    // must quit. A failed ASSERT leaves only the lambda.
    auto saysAndEnds = [](std::string title) {
        SMainStart::Open().Forget();
        Frame::For(4);
        auto* message = YmUIDialogManager::GetDialog<MessageTips>();
        ASSERT_TRUE(message);
        EXPECT_EQ(message->Find("Bg/title/Text")->Get<Text>()->m_Text, title);
        message->OnEscapePressed();
        Frame::For(1);
        EXPECT_TRUE(Frame::Quits());
    };
    for (auto told : {"can't write", "打开KV数据库文件失败", "文件夹创建失败", "isn't cleared"}) AllowError(told);

    // Closed first, so that the bytes read next are complete and nothing writes over the changed
    // file.
    Save().SaveAndClose();
    std::string newer = *Files::Read(saves / "ud.ndb");
    // A first byte of 2 makes the file look like one from a newer version of the game, which this
    // one must neither read nor overwrite.
    newer[0] = 2;
    Files::Replace(saves / "ud.ndb", newer);
    saysAndEnds("New version");
    EXPECT_TRUE(Files::Read(saves / "ud.ndb") == newer) << "it is left alone";

    // The second half needs an engine and a data folder untouched by the first. A file then stands
    // where the save folder should be, so it can't be created, and only after that may the
    // services start.
    ResetEngine();
    Files::UseEmptyDataFolder();
    Files::Replace(YmGameUserData::gamePersistentDataPath(), "a file in the folder's place");
    YmSaveManager::StartGameServices();
    saysAndEnds("Can't save");
}

TEST_F(SaveAtStart, TheOldSavesGiftIsBookedAfterTheWipeAndBeforeItIsShown) {
    int before = Diamonds();
    LayOldSave(10002, 0, false);
    SMainStart::Open().Forget();
    Frame::For(4);
    // The diamonds are in the save before the message is closed, so a kill at this point can't
    // lose them. Had they been booked before the wipe, it would have taken them.
    EXPECT_EQ(Diamonds(), before + 50);
    auto* message = YmUIDialogManager::GetDialog<GladMessageTips>();
    ASSERT_TRUE(message);
    message->OnEscapePressed();
    Frame::For(1.5f);
    EXPECT_TRUE(YmUIDialogManager::GetDialog<CommonRewardDialog>());
    // The reward dialog only shows the gift; it must not add the 50 a second time.
    EXPECT_EQ(Diamonds(), before + 50);
}
