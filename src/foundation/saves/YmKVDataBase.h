#pragma once
#include "engine/core/Enum.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// What a record holds. Further parts of long values have types of their own.
#define KV_DATA_TYPES(X) \
    X(None, 0) \
    X(t_Bool, 1) \
    X(t_Byte, 2) \
    X(t_SByte, 3) \
    X(t_Short, 4) \
    X(t_UShort, 5) \
    X(t_Int, 6) \
    X(t_UInt, 7) \
    X(t_Long, 8) \
    X(t_ULong, 9) \
    X(t_Float, 10) \
    X(t_Double, 11) \
    X(t_Decimal, 12) \
    X(t_Bytes, 20) \
    X(t_BytesData, 21) \
    X(t_String, 30) \
    X(t_StringData, 31)
NAMED_ENUM(YmKVDataType, KV_DATA_TYPES)

#define KV_BLOCK_STATES(X) X(空, 0) X(基础数据, 1) X(动态数据, 2)
NAMED_ENUM(YmKVBlockState, KV_BLOCK_STATES)

// 96 bits of a number, its sign and the power of ten that divides it.
struct YmDecimal {
    uint32_t low = 0, middle = 0, high = 0, flags = 0;
    bool operator==(const YmDecimal&) const = default;
    std::string ToText() const;
};

// A save file: typed values under text keys of at most 62 bytes.
//
// Every write is in the file when the call returns, and false means that nothing has changed. Bytes reach the file in
// such an order that a process killed at any moment leaves each key with its old or its new value.
// A read asks for the type that was written; anything else gives the default.
class YmKVDataBase {
public:
    using Forget = std::function<void()>;
    struct Entry {
        std::string key;
        YmKVDataType type;
        std::string value;
    };

    // `forget` is called whenever what its owner remembers of the file no longer holds: closed, cleared or replaced by anyone.
    explicit YmKVDataBase(const std::filesystem::path& file, Forget forget = {});
    static std::unique_ptr<YmKVDataBase> FromBytes(std::string image); // never touches the disk
    ~YmKVDataBase();
    YmKVDataBase(const YmKVDataBase&) = delete;

    bool ReadBool(std::string_view id, bool defaultValue = false) const {
        return Read<uint8_t>(id, YmKVDataType::t_Bool, defaultValue) != 0;
    }
    uint8_t ReadByte(std::string_view id, uint8_t defaultValue = 0) const { return Read(id, YmKVDataType::t_Byte, defaultValue); }
    int8_t ReadSByte(std::string_view id, int8_t defaultValue = 0) const { return Read(id, YmKVDataType::t_SByte, defaultValue); }
    int16_t ReadShort(std::string_view id, int16_t defaultValue = 0) const { return Read(id, YmKVDataType::t_Short, defaultValue); }
    uint16_t ReadUShort(std::string_view id, uint16_t defaultValue = 0) const { return Read(id, YmKVDataType::t_UShort, defaultValue); }
    int32_t ReadInt(std::string_view id, int32_t defaultValue = 0) const { return Read(id, YmKVDataType::t_Int, defaultValue); }
    uint32_t ReadUInt(std::string_view id, uint32_t defaultValue = 0) const { return Read(id, YmKVDataType::t_UInt, defaultValue); }
    int64_t ReadLong(std::string_view id, int64_t defaultValue = 0) const { return Read(id, YmKVDataType::t_Long, defaultValue); }
    uint64_t ReadULong(std::string_view id, uint64_t defaultValue = 0) const { return Read(id, YmKVDataType::t_ULong, defaultValue); }
    float ReadFloat(std::string_view id, float defaultValue = 0) const { return Read(id, YmKVDataType::t_Float, defaultValue); }
    double ReadDouble(std::string_view id, double defaultValue = 0) const { return Read(id, YmKVDataType::t_Double, defaultValue); }
    YmDecimal ReadDecimal(std::string_view id, YmDecimal defaultValue = {}) const {
        return Read(id, YmKVDataType::t_Decimal, defaultValue);
    }
    std::string ReadBytes(std::string_view id, std::string_view defaultValue = {}) const; // an empty value reads as the default
    std::string ReadString(std::string_view id, std::string_view defaultValue = {}) const;

    bool WriteBool(std::string_view id, bool data) { return Write(id, YmKVDataType::t_Bool, uint8_t(data)); }
    bool WriteByte(std::string_view id, uint8_t data) { return Write(id, YmKVDataType::t_Byte, data); }
    bool WriteSByte(std::string_view id, int8_t data) { return Write(id, YmKVDataType::t_SByte, data); }
    bool WriteShort(std::string_view id, int16_t data) { return Write(id, YmKVDataType::t_Short, data); }
    bool WriteUShort(std::string_view id, uint16_t data) { return Write(id, YmKVDataType::t_UShort, data); }
    bool WriteInt(std::string_view id, int32_t data) { return Write(id, YmKVDataType::t_Int, data); }
    bool WriteUInt(std::string_view id, uint32_t data) { return Write(id, YmKVDataType::t_UInt, data); }
    bool WriteLong(std::string_view id, int64_t data) { return Write(id, YmKVDataType::t_Long, data); }
    bool WriteULong(std::string_view id, uint64_t data) { return Write(id, YmKVDataType::t_ULong, data); }
    bool WriteFloat(std::string_view id, float data) { return Write(id, YmKVDataType::t_Float, data); }
    bool WriteDouble(std::string_view id, double data) { return Write(id, YmKVDataType::t_Double, data); }
    bool WriteDecimal(std::string_view id, YmDecimal data) { return Write(id, YmKVDataType::t_Decimal, data); }
    bool WriteBytes(std::string_view id, std::string_view data) { return WriteLongValue(id, YmKVDataType::t_Bytes, data); }
    bool WriteString(std::string_view id, std::string_view data) { return WriteLongValue(id, YmKVDataType::t_String, data); }
    bool WriteRecord(std::string_view id, const YmKVDataBase& from, std::string_view record); // a value of another file, in its type

    bool HasKey(std::string_view id) const { return m_Records.contains(id); }
    int DataCount() const { return int(m_Records.size()); }
    bool Delete(std::string_view id);
    bool DeleteAll(std::string_view idStart); // every key that begins with this text
    bool Clear();

    std::vector<Entry> ReadAllData(std::string_view idStart = {}) const; // sorted by key, values as text
    void DebugAllData() const;
    const std::string& GetBytes() const { return m_Image; } // the whole file as it stands

    bool IsOpen() const { return m_Open; }
    void Close();

    // True when every value in these bytes can be read. No bytes at all are an empty database.
    static bool IsSound(std::string_view bytes);
    // Puts a sound image in the place of a file, open or not. Anything else gives false and changes nothing.
    static bool WriteToFile(const std::filesystem::path& file, std::string_view data);
    // Closes every open database in a folder. False when one of this run could not be opened: it may hold more than anybody knows.
    static bool CloseAll(const std::filesystem::path& folder);

    // ---- for AllOrNothing: changes of all files can be read at once, but reach the disk together or never
    struct Change {
        std::string file, key;
        YmKVDataType type; // None: the key goes
        std::string value;
    };
    static void HoldBack();
    static const std::vector<Change>* HeldChanges(); // none when one was meant for a file that isn't open
    static bool WriteHeld();                         // false: everything is as it was
    static void DropHeld();
    bool Apply(const Change& change);

private:
    struct Record {
        YmKVDataType type;
        int64_t address;
    };
    struct Block {
        YmKVBlockState state;
        int64_t address;
        std::vector<bool> taken;
        int used = 0;
    };
    struct Undo {
        int64_t address;
        std::string before;
        size_t fileSize;
        std::string held; // what is yet to be written there
    };
    struct TextHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    std::string m_FileName = "_memory_temp_db.mdb";
    int m_File = -1;
    bool m_Open = false;
    bool m_Changed = false;   // since the disk was last synced
    bool m_Failed = false;    // a part of the running change could not be written
    bool m_Held = false;      // its changes are in the image alone
    bool m_Damaged = false;   // something in the image could not be understood, and is gone
    std::string m_Image;      // what the file holds, up to its last whole block
    std::vector<Undo> m_Undo; // what the running change has overwritten
    std::vector<Block> m_Blocks;
    std::unordered_map<std::string, Record, TextHash, std::equal_to<>> m_Records;
    Forget m_Forget;

    YmKVDataBase() = default;

    void Open();
    void WriteHeader();
    void ReadImage();
    void ReadBlock(Block& block);
    void DropUnreadable();

    const Record* Find(std::string_view id, YmKVDataType type) const;
    const char* Value(std::string_view id, YmKVDataType type) const;
    bool ReadLongValue(std::string_view id, YmKVDataType type, std::string& value) const;
    bool WriteValue(std::string_view id, YmKVDataType type, std::string_view value);
    bool WriteLongValue(std::string_view id, YmKVDataType type, std::string_view value);
    bool CanStore(std::string_view id) const;

    int64_t TakeSlot(YmKVBlockState state);
    Block* FindSlot(int64_t address, size_t& slot);
    void Place(std::string_view id, int64_t address, std::string_view record);
    void FreeRecords(int64_t address);
    void Put(int64_t address, std::string_view bytes);
    bool Finish();
    void PutBack();
    void Hold(std::string_view id, YmKVDataType type, std::string_view value);
    void LeaveHeld();

    template <class T>
    T Read(std::string_view id, YmKVDataType type, T defaultValue) const {
        if (const char* value = Value(id, type)) std::copy_n(value, sizeof(T), reinterpret_cast<char*>(&defaultValue));
        return defaultValue;
    }
    template <class T>
    bool Write(std::string_view id, YmKVDataType type, const T& data) {
        return WriteValue(id, type, {reinterpret_cast<const char*>(&data), sizeof(T)});
    }
};
