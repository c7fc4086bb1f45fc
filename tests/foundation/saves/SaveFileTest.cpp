/*
 * Tests the key-value save file down to its bytes, and what is left of it after damage, a kill or
 * a full disk. A fixture laid out by hand is the yardstick: it must open with the expected values,
 * and the same writes must give the same bytes. The damage tests change places in it and check
 * that the rest stays readable. Two tests fork a child that writes, and the parent opens what it
 * left behind. A file has one owner at a time, so that owner must be gone before the next can open
 * it.
 */
#include "foundation/saves/YmKVDataBase.h"

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "ExpectError.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <atomic>
#include <csignal>
#include <random>

namespace {
class SaveFile : public testing::Test {
protected:
    SaveFile() {
        Files::UseEmptyDataFolder();
        m_Path = Files::DataFolder() / "saves/test.ndb";
    }
    Files::Path m_Path;
};

// A save file laid out by hand: what any installation of the game has written opens in every other.
struct Fixture {
    // A head of 1024 bytes, then two blocks of 16384: short values at 1024, long ones at 17408. A
    // block keeps its first 64 bytes for its mark, so records begin at 1088 and 17472.
    std::string bytes = std::string(1024 + 2 * 16384, '\0');

    void Put(size_t at, std::string_view what) { what.copy(&bytes[at], what.size()); }
    // Type, length of the key, then up to 62 bytes of key, which puts the value at 64. What is not
    // written stays zero, and the comparison of whole files relies on that.
    void Record(size_t at, char type, std::string_view key, std::string_view value) {
        Put(at, {&type, 1});
        bytes[at + 1] = char(key.size());
        Put(at + 2, key);
        Put(at + 64, value);
    }
};

// A string_view made from the bare literal would end at its first zero byte; sizeof keeps the
// zeros and drops just the closing one.
#define BYTES(text) std::string_view(text, sizeof(text) - 1)

// Made to fill the pieces exactly: 244 bytes fit into a first record, 311 into one that continues
// it, and the two characters of 3 bytes each need a third. That makes 561.
const std::string LongText = std::string(244, 'a') + std::string(311, 'b') + "金币";

std::string FixtureBytes() {
    Fixture f;
    f.Put(0, BYTES("\1\0\0\0"));
    f.Put(1024, BYTES("\1"));
    f.Record(1088 + 0 * 80, 1, "bool", BYTES("\1"));
    f.Record(1088 + 1 * 80, 2, "byte", BYTES("\xC8"));
    f.Record(1088 + 2 * 80, 3, "sbyte", BYTES("\xFB"));
    // Numbers are little-endian: D4 FE is 0xFED4, which is -300 as a short.
    f.Record(1088 + 3 * 80, 4, "short", BYTES("\xD4\xFE"));
    f.Record(1088 + 4 * 80, 5, "ushort", BYTES("\x60\xEA"));
    f.Record(1088 + 5 * 80, 6, "k.119001,p1.2", BYTES("\xFE\xFF\xFF\xFF"));
    f.Record(1088 + 6 * 80, 7, "uint", BYTES("\x00\x28\x6B\xEE"));
    f.Record(1088 + 7 * 80, 8, "long", BYTES("\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x7F"));
    f.Record(1088 + 8 * 80, 9, "ulong", BYTES("\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFF"));
    f.Record(1088 + 9 * 80, 10, "float", BYTES("\x00\x00\xC0\x3F"));
    f.Record(1088 + 10 * 80, 11, "double", BYTES("\x00\x00\x00\x00\x00\x00\x04\xC0"));
    f.Record(1088 + 11 * 80, 12, "decimal", BYTES("\x39\x30\x00\x00\x00\x00\x00\x00\x00\x00\x00\x00\x00\x00\x02\x80"));
    f.Put(17408, BYTES("\2"));
    // Long records take 320 bytes. Their value begins with a length of 4 bytes and the place of
    // the next piece in 8, so the data starts at 76. Here the length is 3 and no piece follows.
    f.Record(17472, 20, "bytes", BYTES("\3\0\0\0\0\0\0\0\0\0\0\0\x00\xFF\x07"));
    // 0x231 is 561, the length over all pieces, and 0x46C0 is 18112, where the text goes on.
    f.Record(17792, 30, "string", BYTES("\x31\2\0\0\xC0\x46\0\0\0\0\0\0"));
    f.Put(17792 + 76, LongText.substr(0, 244));
    // A continuing piece has no key: after its type come 8 bytes for the next place, here 0x4800 =
    // 18432, and text from 9 on.
    f.Put(18112, BYTES("\x1F\0\x48\0\0\0\0\0\0"));
    f.Put(18112 + 9, LongText.substr(244, 311));
    f.Put(18432, BYTES("\x1F"));
    f.Put(18432 + 9, "金币");
    return f.bytes;
}
std::string TwiceTheSameKey() {
    std::string bytes = FixtureBytes();
    return bytes.replace(1088 + 80, 80, bytes.substr(1088, 80));
}
// The last word holds the sign in its top bit and the number of decimals from bit 16 on, here 2.
const YmDecimal MinusHundred{12345, 0, 0, 0x80020000}; // -123.45

TEST_F(SaveFile, OpensAFileOfAnyInstallation) {
    ASSERT_TRUE(Files::Replace(m_Path, FixtureBytes()));
    YmKVDataBase db(m_Path);
    EXPECT_EQ(db.DataCount(), 14);
    EXPECT_TRUE(db.ReadBool("bool"));
    EXPECT_EQ(db.ReadByte("byte"), 200);
    EXPECT_EQ(db.ReadSByte("sbyte"), -5);
    EXPECT_EQ(db.ReadShort("short"), -300);
    EXPECT_EQ(db.ReadUShort("ushort"), 60000);
    EXPECT_EQ(db.ReadInt("k.119001,p1.2"), -2);
    EXPECT_EQ(db.ReadUInt("uint"), 4000000000u);
    EXPECT_EQ(db.ReadLong("long"), INT64_MAX);
    EXPECT_EQ(db.ReadULong("ulong"), UINT64_MAX);
    EXPECT_EQ(db.ReadFloat("float"), 1.5f);
    EXPECT_EQ(db.ReadDouble("double"), -2.5);
    EXPECT_EQ(db.ReadDecimal("decimal"), MinusHundred);
    EXPECT_EQ(db.ReadDecimal("decimal").ToText(), "-123.45");
    EXPECT_EQ(db.ReadBytes("bytes"), BYTES("\x00\xFF\x07"));
    EXPECT_EQ(db.ReadString("string"), LongText);
    EXPECT_EQ(db.ReadLong("k.119001,p1.2", 9), 9) << "another type gives the default";
    EXPECT_TRUE(YmKVDataBase::IsSound(db.GetBytes()));
}

TEST_F(SaveFile, WritesTheSameBytes) {
    {
        YmKVDataBase db(m_Path);
        db.WriteBool("bool", true);
        db.WriteByte("byte", 200);
        db.WriteSByte("sbyte", -5);
        db.WriteShort("short", -300);
        db.WriteUShort("ushort", 60000);
        // The 7 must leave no trace, neither a spare record nor a changed order, or the bytes
        // below would differ.
        db.WriteInt("k.119001,p1.2", 7);
        db.WriteInt("k.119001,p1.2", -2);
        db.WriteUInt("uint", 4000000000u);
        db.WriteLong("long", INT64_MAX);
        db.WriteULong("ulong", UINT64_MAX);
        db.WriteFloat("float", 1.5f);
        db.WriteDouble("double", -2.5);
        db.WriteDecimal("decimal", MinusHundred);
        db.WriteBytes("bytes", BYTES("\x00\xFF\x07"));
        db.WriteString("string", LongText);
    }
    EXPECT_TRUE(Files::Read(m_Path) == FixtureBytes());
}

TEST_F(SaveFile, KeysComeAndGo) {
    int forgotten = 0;
    YmKVDataBase db(m_Path, [&] { ++forgotten; });
    EXPECT_EQ(db.GetBytes().size(), 1024u);

    // a value changes its type and its length, and keeps its neighbours
    for (int i = 0; i < 300; ++i) db.WriteInt("n" + std::to_string(i), i);
    db.WriteString("n7", "seven");
    db.WriteString("text", std::string(5000, 'x'));
    // The chain grows and shrinks around its limits: 244 fills the first record, 245 needs a
    // second, 555 = 244 + 311 fills that one, and 556 needs a third. An empty text reads as the
    // default.
    for (size_t length : {0, 1, 244, 245, 555, 556, 3000, 12}) {
        std::string text(length, 't');
        EXPECT_TRUE(db.WriteString("n7", text));
        EXPECT_EQ(db.ReadString("n7", "default"), length ? text : "default");
    }
    db.WriteInt("n7", 7);
    for (int i = 0; i < 300; ++i) ASSERT_EQ(db.ReadInt("n" + std::to_string(i)), i);
    EXPECT_EQ(db.ReadString("text"), std::string(5000, 'x'));

    // keys count in bytes, not in characters
    ExpectError("KeyLen长度超过62");
    // 20 characters of 3 bytes make 60, within the limit of 62; one more makes 63.
    std::string twenty = "金币金币金币金币金币金币金币金币金币金币";
    EXPECT_TRUE(db.WriteInt(twenty, 1));
    EXPECT_FALSE(db.WriteInt(twenty + "金", 1));
    EXPECT_FALSE(db.WriteString(std::string(63, 'k'), "too long"));
    EXPECT_FALSE(db.HasKey(std::string(63, 'k')));

    // The argument is taken as the beginning of a key: n1, n10 to n19 and n100 to n199 go. That
    // frees 111 records, so the 100 new ones below need no further block.
    db.DeleteAll("n1");
    EXPECT_FALSE(db.HasKey("n1") || db.HasKey("n10") || db.HasKey("n199"));
    EXPECT_EQ(db.ReadInt("n2"), 2);
    size_t size = db.GetBytes().size();
    for (int i = 0; i < 100; ++i) db.WriteInt("again" + std::to_string(i), i);
    EXPECT_EQ(db.GetBytes().size(), size) << "free places are used again";

    // somebody else clears, closes or replaces the file: its owner hears of it
    db.Clear();
    EXPECT_EQ(Files::Read(m_Path)->size(), 1024u);
    EXPECT_EQ(forgotten, 1);
    db.WriteInt("old", 1);
    ExpectError("not a sound save file");
    EXPECT_FALSE(YmKVDataBase::WriteToFile(m_Path, FixtureBytes().substr(0, 20000)));
    EXPECT_EQ(db.ReadInt("old"), 1) << "bad bytes change nothing";
    EXPECT_TRUE(YmKVDataBase::WriteToFile(m_Path, FixtureBytes()));
    EXPECT_EQ(forgotten, 2);
    // Replacing the file has closed this database; now it finds no key and refuses to write.
    EXPECT_FALSE(db.IsOpen() || db.HasKey("old") || db.WriteInt("old", 2));
    YmKVDataBase again(m_Path);
    EXPECT_TRUE(YmKVDataBase::WriteToFile(m_Path, again.GetBytes())) << "its own bytes";
    EXPECT_TRUE(Files::Read(m_Path) == FixtureBytes());
}

TEST_F(SaveFile, DamageStaysWhereItIs) {
    struct Case {
        const char* what;
        size_t at;
        std::string_view bytes;
        const char* lost; // this key gives its default, all others are readable
    };
    for (auto error : {"读入", "KeyLen长度", "ReadKey", "删除数据", "was damaged"}) ExpectError(error);
    // Inside a record, 1 is the next place in a continuing piece, while a first one has its length
    // at 64 and the next place at 68. C0 46 leads from the last piece back to 18112, and 40 44 is
    // 17472, the record of "bytes".
    const Case cases[] = {
        {"a chain in a circle", 18432 + 1, BYTES("\xC0\x46\0\0\0\0\0\0"), "string"},
        {"a chain that ends too early", 18112 + 1, BYTES("\0\0\0\0\0\0\0\0"), "string"},
        {"a chain into another value", 18112 + 1, BYTES("\x40\x44\0\0\0\0\0\0"), "string"},
        {"a chain behind the end", 17792 + 68, BYTES("\xFF\xFF\xFF\xFF\xFF\xFF\xFF\x7F"), "string"},
        {"a length above the file's size", 17792 + 64, BYTES("\xFF\xFF\xFF\x7F"), "string"},
        {"half a character", 17792 + 76, BYTES("\xE9"), "string"},
        {"a key length of 200", 1088 + 1, BYTES("\xC8"), "bool"},
        {"half a character in a key", 1088 + 2, BYTES("\xE9"), "bool"},
        {"an unknown type", 1088, BYTES("\x0E"), "bool"},
        {"no version", 0, BYTES("\xF1"), "nothing"},
        {"no block's mark", 1024, BYTES("\xF1"), "nothing"},
        {"a free block's mark", 1024, BYTES("\0"), "nothing"},
        {"the mark of long values", 1024, BYTES("\2"), "nothing"},
        {"the mark of short values", 17408, BYTES("\1"), "nothing"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        std::string bytes = FixtureBytes();
        c.bytes.copy(&bytes[c.at], c.bytes.size());
        EXPECT_FALSE(YmKVDataBase::IsSound(bytes));
        // The raw bytes are refused, but the database opened from them must give sound ones, with
        // the damaged key dropped and the others kept.
        auto db = YmKVDataBase::FromBytes(bytes);
        EXPECT_TRUE(YmKVDataBase::IsSound(db->GetBytes())) << "or its copy in the cloud would be refused";
        EXPECT_EQ(db->ReadBool("bool"), c.lost != std::string("bool"));
        EXPECT_EQ(db->ReadString("string"), c.lost == std::string("string") ? "" : LongText);
        EXPECT_EQ(db->ReadDouble("double"), -2.5);
        EXPECT_EQ(db->ReadBytes("bytes").size(), 3u);
        EXPECT_TRUE(db->WriteBool("bool", true) && db->WriteString("string", "new"));
        EXPECT_TRUE(db->ReadBool("bool"));
        EXPECT_EQ(db->ReadString("string"), "new");
    }

    // A page of zeros takes a block's mark, and half of its last value.
    std::string blank = FixtureBytes();
    blank.replace(17408, 1030, 1030, '\0');
    EXPECT_TRUE(YmKVDataBase::IsSound(YmKVDataBase::FromBytes(blank)->GetBytes()));

    // A file that was cut is read to its end; one whose next block was being made is whole.
    std::string bytes = FixtureBytes();
    // The file now ends right behind the text's last byte: the block is incomplete, yet no value
    // is lost.
    bytes.resize(18432 + 9 + 6);
    EXPECT_FALSE(YmKVDataBase::IsSound(bytes));
    EXPECT_EQ(YmKVDataBase::FromBytes(bytes)->ReadString("string"), LongText);
    EXPECT_TRUE(YmKVDataBase::IsSound(FixtureBytes() + std::string(100, '\0')));
    EXPECT_TRUE(YmKVDataBase::IsSound(std::string(1024, '\0')));
    EXPECT_FALSE(YmKVDataBase::IsSound(std::string(bytes.size(), '\0'))) << "the power went, and all is zeros";
    // Leaves one of the int's four bytes, as the value starts 64 into the sixth record.
    EXPECT_FALSE(YmKVDataBase::FromBytes(bytes.substr(0, 1088 + 5 * 80 + 65))->HasKey("k.119001,p1.2")) << "half a number";

    // What was found is kept aside, until a whole file takes its place.
    const Files::Path aside = Files::Path(m_Path) += ".damaged";
    Files::Replace(m_Path, bytes);
    EXPECT_EQ(YmKVDataBase(m_Path).ReadString("string"), LongText);
    EXPECT_TRUE(Files::Read(aside) == bytes);
    EXPECT_TRUE(YmKVDataBase::IsSound(*Files::Read(m_Path)));
    EXPECT_TRUE(YmKVDataBase::WriteToFile(m_Path, FixtureBytes()));
    EXPECT_FALSE(std::filesystem::exists(aside));

    // Where that fails, it isn't mended either: the next start finds it as it was.
    for (auto error : {"Is a directory", "打开KV数据库文件失败"}) ExpectError(error);
    // A folder of that name stops the damaged copy from being written, and without that copy the
    // file must not be touched.
    std::filesystem::create_directories(aside);
    Files::Replace(m_Path, bytes);
    EXPECT_FALSE(YmKVDataBase(m_Path).IsOpen());
    EXPECT_TRUE(Files::Read(m_Path) == bytes);
    Files::Remove(aside);

    // A newer version's file is nobody's to read or write.
    ExpectError("a newer version's");
    std::string newer = FixtureBytes();
    newer[0] = 2;
    Files::Replace(m_Path, newer);
    {
        YmKVDataBase db(m_Path);
        EXPECT_FALSE(db.IsOpen() || db.WriteInt("n", 1));
    }
    EXPECT_TRUE(Files::Read(m_Path) == newer);

    // A key that is there twice: the first one counts, and deleting it doesn't bring back the other.
    Files::Replace(m_Path, TwiceTheSameKey());
    YmKVDataBase(m_Path).Delete("bool");
    EXPECT_FALSE(YmKVDataBase(m_Path).HasKey("bool"));

    // Random bytes and cut files: no crash, and whatever is written afterwards can be read.
    std::mt19937 random(7);
    for (int round = 0; round < 300; ++round) {
        std::string bytes = FixtureBytes();
        for (int i = 0; i < 40; ++i) bytes[1024 + random() % (bytes.size() - 1024)] = char(random());
        if (round % 3 == 0) bytes.resize(random() % bytes.size());
        // Bytes below 40 hit the block marks and the record types, which go up to 31, far more
        // often than fully random ones would.
        if (round % 3 == 1) std::ranges::generate(bytes, [&] { return char(random() % 40); });
        YmKVDataBase::IsSound(bytes);
        auto db = YmKVDataBase::FromBytes(bytes);
        EXPECT_TRUE(YmKVDataBase::IsSound(db->GetBytes()));
        db->ReadAllData();
        db->WriteString("string", LongText);
        db->WriteInt("number", 5);
        db->Delete("bytes");
        EXPECT_EQ(db->ReadString("string"), LongText);
        EXPECT_EQ(db->ReadInt("number"), 5);
    }
}

// What the child has begun and ended, in memory that both processes see.
struct Progress {
    // The mapped memory starts as zeros, and 0 in both means that the key was not written yet.
    std::atomic<int> begun, done;
};
// Has to be mapped before the fork; MAP_SHARED then lets the parent see the child's counts, even
// after its end.
Progress* SharedProgress(int keys) {
    void* memory = mmap(nullptr, sizeof(Progress) * size_t(keys), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    return static_cast<Progress*>(memory);
}
// The text follows from its number, so the parent can work out what the child wrote: 5 gives "5"
// and 485 times 'f'. Lengths jump, so old and new chains differ.
std::string TextOf(int number) { return std::to_string(number) + std::string(size_t(number * 97 % 1500), char('a' + number % 26)); }

TEST_F(SaveFile, AKillLeavesTheOldOrTheNewValue) {
    // A kill between the new record and the end of the old one leaves a key twice; here is one for certain.
    YmKVDataBase::FromBytes(TwiceTheSameKey());
    constexpr int keys = 70; // heads at every place of a block, those across two pages too
    // Places 0 to 69 belong to the keys, 70 to the replaced file, and the last one counts finished
    // writes.
    Progress* progress = SharedProgress(keys + 2);
    std::atomic<int>& writes = progress[keys + 1].done;
    Files::Path whole = m_Path.parent_path() / "whole.ndb";
    YmKVDataBase::WriteToFile(whole, {});
    std::mt19937 random(11);
    for (int round = 0; round < 40; ++round) {
        bool replaces = round % 3 == 0; // a whole file, otherwise it writes into one
        pid_t child = fork();
        if (child == 0) {
            if (!freopen("/dev/null", "w", stderr)) _exit(1);
            YmKVDataBase db(m_Path);
            for (int i = round * 7;; ++i) {
                int key = replaces ? keys : i % keys;
                // begun goes up before the write and done after it, so at a kill the file should
                // hold one of these two numbers.
                int number = progress[key].begun = progress[key].done + 1;
                std::string id = "key" + std::to_string(key);
                if (replaces) {
                    auto image = YmKVDataBase::FromBytes({});
                    image->WriteString("text", TextOf(number));
                    YmKVDataBase::WriteToFile(whole, image->GetBytes());
                } else if (key % 10 == 0 && number % 2) {
                    // Keys 0, 10, 20 and so on switch between an int and a text, so their record
                    // moves to the other kind of block.
                    db.WriteInt(id, number);
                } else {
                    db.WriteString(id, TextOf(number));
                }
                progress[key].done = number;
                ++writes;
            }
        }
        // Waits for a random number of writes, then up to half a millisecond more, so that the
        // kill falls at various moments of a write.
        for (int enough = int(random() % (replaces ? 4 : 150)); writes < enough;) usleep(10);
        writes = 0;
        usleep(random() % 500);
        kill(child, SIGKILL);
        // The child must be gone before the parent opens the files, or it would still own them.
        waitpid(child, nullptr, 0);

        YmKVDataBase db(m_Path), replaced(whole);
        auto check = [](YmKVDataBase& from, const std::string& id, Progress& state) {
            auto holds = [&](int number) {
                return from.ReadString(id) == TextOf(number) || from.ReadInt(id) == number || (!number && !from.HasKey(id));
            };
            bool isNew = holds(state.begun);
            ASSERT_TRUE(isNew || holds(state.done))
                << id << " " << state.done << " " << state.begun << " " << from.ReadString(id).substr(0, 20);
            // The next round goes on from what the file holds. With done 4 and begun 5, finding 5
            // sets both to 5; finding 4 sets both back to 4, and the next child writes 5 again.
            state.done = state.begun = isNew ? state.begun.load() : state.done.load();
        };
        for (int key = 0; key < keys; ++key) check(db, "key" + std::to_string(key), progress[key]);
        check(replaced, "text", progress[keys]);
    }
    EXPECT_GT(progress[0].done, 3);
    munmap(progress, sizeof(Progress) * (keys + 2));
}

TEST_F(SaveFile, AFullDiskLosesNothing) {
    pid_t child = fork();
    if (child == 0) { // a limit on the size of files stands in for the full disk
        if (!freopen("/dev/null", "w", stderr) || !freopen("/dev/null", "w", stdout)) _exit(1); // its errors are meant
        // With the signal ignored, a write beyond the limit fails with an error instead of ending
        // the process. Signal and limit are set in the child, so the parent can go on writing.
        signal(SIGXFSZ, SIG_IGN);
        rlimit limit{100'000, 100'000};
        setrlimit(RLIMIT_FSIZE, &limit);
        YmKVDataBase db(m_Path);
        // Six blocks make 99328 bytes and fit; a seventh would need 115712.
        int written = 0;
        while (db.WriteString("key" + std::to_string(written), TextOf(written))) ++written;
        // On the full disk a shorter value still finds room, and one that doesn't fit must leave
        // the old value, which the loop below checks for key4.
        bool kept = db.WriteString("key3", "three") && !db.WriteString("key4", std::string(90'000, 'x')) &&
                    !db.HasKey("key" + std::to_string(written));
        kept &= !Files::Replace(m_Path.parent_path() / "other.txt", std::string(200'000, 'x'));
        for (int i = 0; i < written; ++i) kept &= db.ReadString("key" + std::to_string(i)) == (i == 3 ? "three" : TextOf(i));
        // An exit status has 8 bits, so the count may not pass 255. A failure gives 1, which the
        // parent's check for more than 20 catches.
        _exit(kept && written > 20 ? written : 1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    int written = WEXITSTATUS(status);
    ASSERT_GT(written, 20);
    YmKVDataBase db(m_Path);
    EXPECT_EQ(db.DataCount(), written);
    for (int i = 0; i < written; ++i) EXPECT_EQ(db.ReadString("key" + std::to_string(i)), i == 3 ? "three" : TextOf(i));
    EXPECT_TRUE(YmKVDataBase::IsSound(db.GetBytes()));
    EXPECT_EQ(Files::List(m_Path.parent_path()).size(), 1u);
}

TEST_F(SaveFile, DamagedSettingsAreSetAside) {
    Settings::Set("vibration_enable", 0);
    Settings::Set("language", "金");
    Files::Path file = Files::DataFolder() / "settings.json";
    std::string good = *Files::Read(file);
    Files::UseEmptyDataFolder();
    EXPECT_EQ(Settings::Get("vibration_enable", 1), 1) << "each data folder has its own";

    // Cut off, not an object, and empty. The first still shows a 0, yet the default of 1 must
    // come: nothing is taken from a broken file.
    for (const char* hostile : {"{\"vibration_enable\": 0,", "[1, 2]", ""}) {
        ExpectError("settings.json");
        Files::UseEmptyDataFolder();
        file = Files::DataFolder() / "settings.json";
        Files::Replace(file, hostile);
        EXPECT_EQ(Settings::Get("vibration_enable", 1), 1);
        Settings::Set("vibration_enable", 0);
        EXPECT_EQ(Files::Read(Files::Path(file) += ".damaged"), hostile);
    }
    Files::UseEmptyDataFolder();
    Files::Replace(Files::DataFolder() / "settings.json", good);
    EXPECT_EQ(Settings::Get("vibration_enable", 1), 0);
    EXPECT_EQ(Settings::Get("language", ""), "金");
    EXPECT_EQ(Settings::Get("language", 5), 5) << "another type gives the default";
}

TEST_F(SaveFile, AFolderGoesWhole) {
    ExpectError("打开KV数据库文件失败");
    YmKVDataBase db(m_Path);
    db.WriteInt("n", 1);
    YmKVDataBase second(m_Path);
    EXPECT_FALSE(second.IsOpen()) << "a file has one owner";
    // db still has a file open in this folder, so CloseAll closes it and answers false.
    EXPECT_FALSE(YmKVDataBase::CloseAll(m_Path.parent_path())) << "somebody took it for empty";
    EXPECT_FALSE(db.IsOpen());
    EXPECT_TRUE(Files::Remove(m_Path.parent_path()));
    EXPECT_TRUE(Files::List(Files::DataFolder()).empty());
}
} // namespace
