// The whole game on bad days: killed, with a damaged save, without an answer from the phone, and after a year.
// The month throws at an error in the log, a dead end, books that don't balance and a gift that came twice.
#include "app/account/YmAccount.h"
#include "app/boot/SMainStart.h"
#include "Await.h"
#include "economy/booking/Booking.h"
#include "engine/core/Random.h"
#include "engine/files/Json.h"
#include "engine/scene/Scene.h"
#include "ExpectError.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "guides/Days.h"
#include "level/control/Ym_FightManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/LocalPhone.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/messages/OperationLoading.h"
#include "userdata/cloud/CloudSlot.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/KilledSaves.h"

#include <nlohmann/json.hpp>
#include <regex>

namespace {

using Values = std::map<std::string, std::string>; // by "file key"

// Reads the save files from disk and not the game's memory, so a test compares what was really
// written. The file's name stands before each key, which keeps equal keys of two files apart and
// lets the filters below pick by file.
Values SavedValues() {
    Values values;
    for (auto& file : Files::List(YmGameUserData::gamePersistentDataPath()))
        if (file.extension() == ".ndb")
            for (auto& entry : YmKVDataBase::FromBytes(*Files::Read(file))->ReadAllData())
                values[file.filename().string() + " " + entry.key] = entry.value;
    return values;
}

// The bodies of the tests take their save, seed and length as parameters, so the short tests and
// the long ones at the end share them. They are static and work on the one running game, which a
// body first starts on a copy of its save where it needs one.
class BadDaysTest : public Days {
protected:
    // Up to 1-1-7, with the first events.
    static Files::Path YoungSave() {
        // Played once per process: the comma plays the day first and then takes the folder it was
        // played in. StartOnCopyOf moves the game off that folder, so later callers find the same
        // save.
        static const Files::Path save = (Month({.manner = {.levels = 3}, .seed = 7}).PlayDay(), Files::DataFolder());
        StartOnCopyOf(save);
        return save;
    }

    static void KillAgainAndAgain(int kills, int seed, int levels);
    static void DamageEachFile(const Files::Path& save, std::string (*damage)(std::string), int levels = 2);
    static void LoseEachFile(const Files::Path& save);
    static void DamageByteByByte(const Files::Path& save, int starts, int seed);
    static void PlayWithSilentPhone(Month::Plan plan, int days);
    static void ComeBackAfterAYear(const Files::Path& save);
    static void MoveToANewPhone();
};

// ---------------------------------------------------------------- killed

Files::Path Ledger() { return LocalPhone::Instance().ServerFolder() / "store.json"; }

// Kills a month's game, by turns between two frames and between two writes of one frame.
class Killer {
public:
    // Kills still to come. The loop in KillAgainAndAgain plays on until it is 0, and Soon plans
    // nothing more from then on.
    int m_Left;

    Killer(Month& month, int kills, int seed) : m_Left(kills), m_Month(month), m_Dice(seed) {
        month.m_AfterFrame = [this] { AfterFrame(); };
        s_BeforeWrite = [this] { return BeforeWrite(), true; };
    }
    // The hook is static and holds this object's address, so it must be emptied before the object
    // goes.
    ~Killer() { s_BeforeWrite = {}; }

private:
    using Folder = KilledSaves::Folder;
    static constexpr int MostWrites = 600; // of about three levels

    Month& m_Month;
    Random m_Dice;
    // Countdowns to the next kill, where -1 means that none is planned. At most one of them runs
    // at a time, and the step that finds 0 kills and leaves -1 behind.
    int m_FramesLeft = -1, m_WritesLeft = -1;
    // No frame number follows this one, so the first frame counts as a new start and subscribes.
    std::int64_t m_LastFrame = INT64_MAX;
    std::vector<Subscription> m_Listening;
    std::int64_t m_LastRecord = -1; // the frame in which writes that belong together were last saved
    std::optional<Folder> m_Dying;  // as the kill leaves it

    // At any time, but mostly within seconds after something was booked, ordered or has ended.
    void AfterFrame() {
        // A kill that BeforeWrite had put off until the books of its frame were closed.
        if (m_Dying) return Die();
        // Frame numbers that don't follow on show that the game was started again. The old
        // subscriptions belong to the game before, so they are dropped and made anew.
        if (std::exchange(m_LastFrame, Frame::Number()) != Frame::Number() - 1) { // another start of the game
            m_Listening.clear();
            m_Listening.push_back(Booking::OnBooked().Add([this](auto&) { Soon(0.04f); }));
            m_Listening.push_back(Ym_FightManager::Instance().OnEnded.Add([this](auto) { Soon(0.04f); }));
            m_Listening.push_back(Lifecycle::OnPause().Add([this](bool) { Soon(0.05f); })); // the store's sheet, a video
        }
        // Even a quiet frame may be chosen, about one in 100,000.
        Soon(0.00001f);
        // While the month can't be killed the countdown stands still, as CanBeKilled is asked
        // before anything is subtracted.
        if (!m_Month.CanBeKilled() || m_FramesLeft < 0 || m_FramesLeft-- > 0) return;
        m_Month.Kill();
        // The next kill falls between two writes. Once Die has carried it out both countdowns are
        // -1, and Soon may plan one between frames again.
        if (--m_Left > 0) m_WritesLeft = m_Dice.Range(0, MostWrites);
    }

    void Soon(float chance) {
        // The inner dice picks a span of 1 to 512 frames and the outer one a frame within it, so
        // short delays are likelier: half of the spans are 16 frames or fewer, yet a delay can
        // reach 511.
        if (m_Left > 0 && m_FramesLeft < 0 && m_WritesLeft < 0 && m_Dice.Chance(chance))
            m_FramesLeft = m_Dice.Range(0, 1 << m_Dice.Range(0, 10));
    }

    // A record that is written counts, though not all may have heard of its booking yet: in such a frame the books stay open to its
    // end. Where one record leads to another, the kill moves there.
    void BeforeWrite() {
        // Called ahead of the write, so the files still lack what is about to be written. While
        // the record exists, this frame counts as one whose writes belong together.
        if (const auto record = Files::Read(Record())) {
            m_LastRecord = Frame::Number();
            // The record has changed since the snapshot was taken, so a newer snapshot takes its
            // place and the kill falls after that change.
            if (m_Dying && *record != (*m_Dying)[Record()]) m_Dying = Now();
        }
        if (!m_Month.CanBeKilled() || m_WritesLeft < 0 || m_WritesLeft-- > 0) return;
        m_Dying = Now();
        // With no record in this frame the kill comes at once, in the middle of its writes.
        // Otherwise the frame runs to its end and AfterFrame calls Die.
        if (m_LastRecord != Frame::Number()) Die();
    }

    void Die() {
        --m_Left;
        // The exchange empties m_Dying, or the next frame would kill again. The month gets the
        // snapshot to start with, and the ledger is removed first because a snapshot from before
        // the first order has none to put over it.
        m_Month.Kill([left = *std::exchange(m_Dying, {}), ledger = Ledger()] {
            Files::Remove(ledger);
            KilledSaves::StartWith(left);
        });
    }

    static Folder Now() { // the store hears no more of the game either
        Folder folder = KilledSaves::Now();
        if (auto orders = Files::Read(Ledger())) folder[Ledger()] = *orders;
        return folder;
    }
    static Files::Path Record() { return YmGameUserData::gamePersistentDataPath() / "unfinished.record"; }
};

// Plays days until the kills are used up, and the month itself throws if its books don't balance.
// An odd seed makes the player a spender, and each seed begins a week later than the one before:
// seed 2 starts on 18 January.
void BadDaysTest::KillAgainAndAgain(int kills, int seed, int levels) {
    Month month({.manner = {.levels = levels, .spender = seed % 2 == 1}, .seed = seed, .firstDay = DateTime(2027, 1, 4).AddDays(7 * seed)});
    Killer killer(month, kills, seed);
    while (killer.m_Left > 0) month.PlayDay();

    if (seed % 2 == 0) return;
    // One more day without a kill, so that an order cut off by the last one can still arrive
    // before the books are compared with the store's ledger.
    month.PlayDay();
    const auto ledger = Json::parse(Files::Read(Ledger()).value_or("{}"));
    EXPECT_EQ(month.GetBooks().Bookings("purchase"), ledger.value("placed", 0)) << "each order has arrived, and once";
}

TEST_F(BadDaysTest, KillsLoseAndDoubleNothing) { KillAgainAndAgain(4, 2, 3); }

// ---------------------------------------------------------------- damaged

std::string CutShort(std::string bytes) { return bytes.substr(0, bytes.size() * 2 / 3); }
std::string Zeroed(std::string bytes) { return std::string(bytes.size(), '\0'); }
// The size is the seed, so a file of the same length gets the same noise in each run and a failure
// can be repeated.
std::string Noise(std::string bytes) {
    Random dice(bytes.size());
    for (char& byte : bytes) byte = char(dice.Next());
    return bytes;
}

// A round that has lost its half in one file begins anew in the other, and a board that nobody asks for stands still.
bool Follows(const std::string& key, std::string_view damaged) {
    // Each row excuses keys of ud.ndb only while the file on its left is the damaged one. The
    // whole "file key" text must match, not a part of it.
    static const std::pair<std::string_view, std::regex> followers[] = {
        {"YmLocRank.ndb", std::regex("ud.ndb (utc.)?KEY_(TENNIS|COOKING_COMPETITION|MINI_LEADER_BOARD)_.*")},
        {"ustats.ndb", std::regex("ud.ndb (KEY_LAST_WINSTREAK_PROGRESS|YachtAwardObtainPrefix).*")},
        {"umapdata.ndb",
         std::regex("ud.ndb (CountDownRecordPrefix1400034|.*ENDLESS_|EndlessChallenge).*")}, // it comes after the last level
    };
    static const std::regex rivals("YmLocRank.ndb .*(ut|ai.*s)"); // move on by chance, which fills any gap first
    return std::regex_match(key, rivals) ||
           std::ranges::any_of(followers, [&](auto& row) { return row.first == damaged && std::regex_match(key, row.second); });
}

// Takes the values at the title from a sound start, then damages one file after another, each in a
// fresh copy. What the other files hold must come out the same, apart from what Follows excuses,
// and a bot must still be able to play.
void BadDaysTest::DamageEachFile(const Files::Path& save, std::string (*damage)(std::string), int levels) {
    const DateTime sameEvening(Month::NextDay(save).AddHours(-6).ticks, DateTime::Zone::Utc); // no round turns, nor anything by chance
    auto valuesAtTheTitle = [&](std::function<void()> before) {
        StartOnCopyOf(save);
        Ym_Guide::Enable = true;
        for (int start = 0; start < 2; ++start) { // the second finds a mended file, and mustn't take it for a new player's
            // The exchange hands the damage to the first start and leaves nothing for the second,
            // which meets the file as the game has left it.
            Restart::Start({.between = std::exchange(before, {}), .time = sameEvening});
            YmTimeSystem::Instance().m_SaveMayReturn = false; // as after Play
            SMainStart::Open().Forget();
            Frame::For(4);
        }
        return SavedValues();
    };
    for (auto* told : {"phone.json", "settings.json", "__pr.jdb", "it is taken from the stars", "was damaged", "KV数据库", "读入"})
        AllowError(told);
    const Values sound = valuesAtTheTitle({});
    for (auto& entry : std::filesystem::recursive_directory_iterator(save)) {
        if (!entry.is_regular_file() || entry.path().extension() == ".txt") continue;
        const std::string name = entry.path().filename();
        SCOPED_TRACE(name);
        // The bytes are read from the save and their damaged form goes to the same relative place
        // in the copy, so the save stays whole for the next file.
        Values found = valuesAtTheTitle(
            [&] { Files::Replace(Files::DataFolder() / entry.path().lexically_relative(save), damage(*Files::Read(entry.path()))); });
        // The damaged file's own values may be lost. For the others, found[key] gives an empty
        // text when the key is gone, so a missing value shows up as a difference too.
        for (auto& [key, value] : sound)
            if (!key.starts_with(name) && !Follows(key, name)) EXPECT_EQ(found[key], value) << key;
        PlayerBot player({.levels = levels, .curious = levels > 0});
        // The whole loop stands inside the macro, so a throw fails this file's turn and the next
        // file still gets its own.
        EXPECT_NO_THROW(while (!player.Done()) player.Step());
    }
}

TEST_F(BadDaysTest, ADamagedFileTakesNoOtherWithIt) { DamageEachFile(YoungSave(), Noise, 0); }

// The cloud has what is lost, and meanwhile no event forgets its half of it.
void BadDaysTest::LoseEachFile(const Files::Path& save) {
    const DateTime sameEvening(Month::NextDay(save).AddHours(-6).ticks, DateTime::Zone::Utc);
    const std::regex staysHere("ustats.ndb 2101.*|ud.ndb (k|utc).119121|ud.ndb .*(119004|THEW_LAST.*)"),
        isNow("ud.ndb FDD_ActTime|YmLocRank.ndb .*ut");
    for (const CloudSlot& slot : CloudSlot::All()) {
        SCOPED_TRACE(slot.file);
        StartOnCopyOf(save, {.time = sameEvening});
        LocalPhone::Instance().Script("bind", "ok");
        ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Facebook)));
        ASSERT_EQ(Await(YmAccount::Instance().CheckStorageSync()).state, YmAccount::Sync::Settled);
        Values sound, found;
        // The first pass notes the values while the file is there, and the kill at its end removes
        // it. The second pass starts without the file and notes what came back. Both start at the
        // same moment, so the time of day makes no difference.
        for (Values* values : {&sound, &found}) {
            SMainStart::Open().Forget();
            Frame::For(8);
            *values = SavedValues();
            Restart::Kill({.between = [&] { Files::Remove(slot.Path()); }, .time = sameEvening});
        }
        // Values that match staysHere or isNow are left out, as they aren't expected to come back
        // the same.
        for (auto& [key, value] : sound)
            if (!std::regex_match(key, staysHere) && !std::regex_match(key, isNow)) EXPECT_EQ(found[key], value) << key;
    }
}

// One value of a file becomes nonsense, or one of its bytes another.
std::string WithOneChange(const std::string& bytes, Random& dice) {
    // Half the time a value is changed through the database, which gives a well-formed file with
    // an odd content. Otherwise, or if there are no entries, the raw bytes are changed and the
    // file's structure itself may break.
    auto file = YmKVDataBase::FromBytes(bytes);
    const auto entries = file->ReadAllData();
    if (!entries.empty() && dice.Chance(0.5f)) {
        const auto& entry = entries[dice.Range(0, int(entries.size()))];
        const std::int64_t nonsense[] = {
            0, -1, 7, 1'000'000'000, std::numeric_limits<int>::min(), std::numeric_limits<std::int64_t>::min()};
        const std::int64_t value = nonsense[dice.Range(0, int(std::size(nonsense)))];
        // An int keeps the low 32 bits, so the smallest 64-bit number becomes 0. A bool takes the
        // lowest bit: 7 gives true. A string loses its second half and ends in brackets that are
        // never closed, and an entry of another type is deleted.
        if (entry.type == YmKVDataType::t_Int) file->WriteInt(entry.key, int(value));
        else if (entry.type == YmKVDataType::t_Long) file->WriteLong(entry.key, value);
        else if (entry.type == YmKVDataType::t_Bool) file->WriteBool(entry.key, value & 1);
        else if (entry.type == YmKVDataType::t_String) file->WriteString(entry.key, entry.value.substr(0, entry.value.size() / 2) + "[{,");
        else file->Delete(entry.key);
        return file->GetBytes();
    }
    std::string changed = bytes;
    size_t at = dice.Range(0, int(bytes.size()));
    // Moves the place back to the start of its block, counting blocks of 16384 bytes from 1024 on:
    // 40000 becomes 33792, which is 1024 + 2 * 16384.
    if (dice.Chance(0.1f) && at > 1024) at -= (at - 1024) % 16384; // a block's mark
    // Cuts the file off at this place. In the other case one byte is replaced, by chance perhaps
    // with the value it had.
    if (dice.Chance(0.05f)) changed.resize(at);
    else changed[at] = char(dice.Next());
    return changed;
}

// Each start meets one change in every file.
void BadDaysTest::DamageByteByByte(const Files::Path& save, int starts, int seed) {
    AllowError("");
    // One dice serves all starts, so what a start meets depends on those before it. To repeat
    // start 30, run the same seed from 0.
    Random dice(seed);
    const DateTime noon(Month::NextDay(save).AddHours(12).ticks, DateTime::Zone::Utc);
    for (int start = 0; start < starts; ++start) {
        SCOPED_TRACE(start);
        StartOnCopyOf(save);
        Ym_Guide::Enable = true;
        auto damage = [&] {
            for (auto& file : Files::List(YmGameUserData::gamePersistentDataPath())) {
                if (file.extension() != ".ndb") continue;
                const std::string bytes = *Files::Read(file), changed = WithOneChange(bytes, dice);
                Files::Replace(file, changed);
                // A shorter file may have lost any number of values, so the count below doesn't
                // apply to it. The game must still get along with it.
                if (changed.size() < bytes.size()) continue;
                auto values = [](const std::string& image) {
                    Values found;
                    for (auto& entry : YmKVDataBase::FromBytes(image)->ReadAllData()) found[entry.key] = entry.value;
                    return found;
                };
                const Values found = values(changed);
                // Counts the old values that are gone or different, not new ones. If a changed
                // byte turns the key a1 into a2, a1 is missing and a2 may show the wrong value,
                // which makes two.
                const auto lost = std::ranges::count_if(values(bytes), [&](auto& value) {
                    auto same = found.find(value.first);
                    return same == found.end() || same->second != value.second;
                });
                EXPECT_LE(lost, 2) << file; // a value may take another one's name
            }
        };
        Restart::Start({.between = damage, .time = noon});
        SMainStart::Open().Forget();
        Frame::For(4);
        PlayerBot player({.levels = 0, .curious = false});
        EXPECT_NO_THROW(while (!player.Done()) player.Step());
        // Getting through without a throw isn't enough: the map must still offer a level to play
        // next.
        MapWorld* world = MapDataManager::Instance().CurrentMapWorldConfig();
        EXPECT_TRUE(world && world->FindBlueLevel()) << "there is no way on";
    }
}

TEST_F(BadDaysTest, AChangedByteCostsOneValueAndNeverTheGame) { DamageByteByByte(YoungSave(), 50, 12); }

// ---------------------------------------------------------------- silent

// Each request by itself is timed in silent-waits.play.
void BadDaysTest::PlayWithSilentPhone(Month::Plan plan, int days) {
    // Lets the phone leave its requests unanswered and plays on from whatever save is in use. Each
    // day must bring a win, and neither of the two watched waits may last longer than its limit.
    LocalPhone& phone = LocalPhone::Instance();
    phone.Script("network", "off");
    phone.Script("getUMPStatus", "0");
    for (auto* request : {"time", "login", "bind", "logout", "storage", "choose", "commit", "delete", "notifications", "album", "page",
                          "code", "video", "interstitial", "prices", "purchase", "restore"})
        phone.Script(request, "never");

    Month month(plan);
    // since is how long the present wait has gone on, and longest the longest one so far, both in
    // seconds.
    struct Wait {
        const char* what;
        double seconds;
        bool (*lasts)();
        double since = 0, longest = 0;
    } waits[] = {
        {"the waiting sign", 30, []() -> bool { return Scene::Find<OperationLoading>(); }},
        {"the flights after a level", 6.5, [] { return GlobalEventInterrupter::Instance()->IsEventInterrupted(); }},
    };
    month.m_AfterFrame = [&] {
        // Looks twice a second, at 60 frames each. A sign seen at three looks in a row counts 1.5
        // seconds, and the first look without it sets since back to 0.
        if (Frame::Number() % 30 != 0) return;
        for (Wait& wait : waits)
            if (wait.lasts()) wait.longest = std::max(wait.longest, wait.since += 0.5);
            else wait.since = 0;
    };
    while (days--) EXPECT_GT(month.PlayDay().wins, 0);
    // Half a second is allowed on top, as a wait of exactly 30 seconds can be met by 61 looks,
    // which add up to 30.5.
    for (const Wait& wait : waits) EXPECT_LE(wait.longest, wait.seconds + 0.5) << wait.what;
}

TEST_F(BadDaysTest, ANewPlayerNeedsNeitherNetworkNorPhone) { PlayWithSilentPhone({.manner = {.levels = 3, .spender = true}}, 1); }

// ---------------------------------------------------------------- a year away

void BadDaysTest::ComeBackAfterAYear(const Files::Path& save) {
    // Notes the values, lets a player who plays no levels come back 365 days later and compares.
    // Keys that are new after the return aren't looked at.
    StartOnCopyOf(save);
    const Values left = SavedValues();
    Month back({.manner = {.levels = 0, .curious = false}, .firstDay = Month::NextDay(save).AddDays(365)});
    back.PlayDay();
    EXPECT_LE(back.GetDiary().m_LongestQueue, 2);
    EXPECT_EQ(back.GetBooks().Bookings("comeback"), 1);
    Values found = SavedValues();
    for (auto& [key, value] : left) {
        if (key.starts_with("umapdata") || key.starts_with("ud_fight")) EXPECT_EQ(found[key], value) << key;
        // Balances may grow through gifts but not shrink. A balance that is gone fails as well,
        // because stoll throws on an empty text.
        if (key.starts_with("ud.ndb k.11900")) EXPECT_GE(std::stoll(found[key]), std::stoll(value)) << key; // the balances
    }

    // A second day shows whether the first has left anything lying about that would be booked only
    // now.
    Month next({.manner = {.levels = 0, .curious = false}});
    next.PlayDay();
    for (auto& [reason, account] : next.GetBooks().Accounts()) EXPECT_FALSE(reason.ends_with(" place")) << reason << " was left over";
    EXPECT_GT(Month({.manner = {.levels = 1}}).PlayDay().wins, 0);
}

TEST_F(BadDaysTest, AfterAYearAllIsAsItWasLeft) { ComeBackAfterAYear(YoungSave()); }

// ---------------------------------------------------------------- another phone

// The old one dies half a minute after the player has put it down, and the new one takes what the cloud has.
void BadDaysTest::MoveToANewPhone() {
    // Logs in if need be, commits the save to the cloud, kills the game and starts it in an empty
    // folder as another phone, where the cloud's save is chosen. An ASSERT that fails leaves just
    // this function, so a caller's loop goes on.
    LocalPhone::Instance().Script("bind", "ok");
    YmAccount& account = YmAccount::Instance();
    YmRemoteStorage& storage = YmRemoteStorage::Instance();
    if (!account.IsSocialAccountLogin()) {
        ASSERT_TRUE(Await(account.Login(YmAccount::Network::Facebook)));
        ASSERT_EQ(Await(account.CheckStorageSync()).state, YmAccount::Sync::Settled);
    }
    ASSERT_TRUE(storage.Inited());
    // The new phone gets nothing but what the cloud has, so the commit must be through before the
    // kill.
    Await(storage.CommitData());

    const Files::Path next = NewFolder();
    LocalPhone::Instance().AddPhone(next);
    Restart::Kill({.folder = next});
    // Since the kill another game is running, so the instances are asked for anew and not through
    // the references from above.
    ASSERT_TRUE(Await(YmAccount::Instance().Login(YmAccount::Network::Facebook)));
    // The new phone has begun a save of its own and the account has another in the cloud, so the
    // player has to choose.
    ASSERT_EQ(Await(YmAccount::Instance().CheckStorageSync()).state, YmAccount::Sync::MustChoose);
    ASSERT_TRUE(Await(YmRemoteStorage::Instance().OnUseRemote()));
}

// ---------------------------------------------------------------- ./test --long

class LongKillsTest : public BadDaysTest, public testing::WithParamInterface<int> {};
TEST_P(LongKillsTest, AHundredLoseAndDoubleNothing) { KillAgainAndAgain(100, GetParam(), 8); }
// Seeds 0 to 9 give five spenders and five who don't buy, each starting in another week.
INSTANTIATE_TEST_SUITE_P(, LongKillsTest, testing::Range(0, 10));

class LongBadDaysTest : public BadDaysTest, public testing::WithParamInterface<int> {}; // after so many days
TEST_P(LongBadDaysTest, EachFileCutShort) { DamageEachFile(SaveAfter(GetParam()), CutShort); }
TEST_P(LongBadDaysTest, EachFileZeroed) { DamageEachFile(SaveAfter(GetParam()), Zeroed); }
TEST_P(LongBadDaysTest, EachFileFullOfNoise) { DamageEachFile(SaveAfter(GetParam()), Noise); }
TEST_P(LongBadDaysTest, EachFileLost) { LoseEachFile(SaveAfter(GetParam())); }
TEST_P(LongBadDaysTest, AYearAway) { ComeBackAfterAYear(SaveAfter(GetParam())); }
TEST_P(LongBadDaysTest, AWeekWithASilentPhone) {
    StartOnCopyOf(SaveAfter(GetParam()));
    PlayWithSilentPhone({.manner = {.spender = true}}, 7);
}
// SaveAfter keeps the days it has played, so in one process the save of day 23 goes on from that
// of day 12.
INSTANTIATE_TEST_SUITE_P(, LongBadDaysTest, testing::Values(4, 7, 12, 23));

using LongPhonesTest = BadDaysTest;
TEST_F(LongPhonesTest, AMonthWithANewOneEveryThirdDay) {
    Month month({.manner = {.spender = true}, .seed = 5});
    for (int day = 1; day <= 30; ++day) {
        EXPECT_GT(month.PlayDay().wins, 0) << day;
        // Ten moves in the month. Later ones find the account logged in already, and so skip the
        // first login.
        if (day % 3 == 0) MoveToANewPhone();
    }
}

using LongLateServerTest = BadDaysTest;
TEST_F(LongLateServerTest, AtEachStartOverTheEndOfSummerTime) {
    LocalPhone::Instance().Script("time", "ok after 3");
    // Fourteen days from this Monday take in the last Sunday of October and the first of November,
    // when the clocks go back in Europe and in the United States.
    Month month({.seed = 3, .firstDay = DateTime(2026, 10, 19)});
    for (int day = 0; day < 14; ++day) EXPECT_GT(month.PlayDay().wins, 0) << day;
}

class LongSanitizedDamageTest : public BadDaysTest, public testing::WithParamInterface<int> {};
// Here the parameter is the seed of the damage, and the save is that of day 12 each time.
TEST_P(LongSanitizedDamageTest, AChangedByteCostsOneValueAndNeverTheGame) { DamageByteByByte(SaveAfter(12), 60, GetParam()); }
INSTANTIATE_TEST_SUITE_P(, LongSanitizedDamageTest, testing::Range(0, 5));

} // namespace
