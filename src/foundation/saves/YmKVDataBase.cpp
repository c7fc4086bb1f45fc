#include "foundation/saves/YmKVDataBase.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "foundation/saves/SaveFileState.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <bit>
#include <cerrno>

static_assert(std::endian::native == std::endian::little, "save files are little-endian");

namespace {
// The file: a header, then blocks. A block: a state byte, then at 64 its slots. A slot is free while its first byte is 0.
constexpr int64_t HeaderSize = 1024, BlockSize = 16384, DataStart = 64;
constexpr int32_t Version = SaveFileState::Version; // the header's first bytes
// A record: type, key length, key; its value lies at 64.
constexpr size_t MaxKey = 62, ValueStart = 64, BasicSize = 80, BytesSize = 320;
// A long value: length, address of its next part, first bytes. A further part: type, address of the next one, more bytes.
constexpr size_t NextInHead = 68, DataInHead = 76, NextInPart = 1, DataInPart = 9;
constexpr size_t HeadBytes = BytesSize - DataInHead, PartBytes = BytesSize - DataInPart;
constexpr int64_t PageSize = 4096; // the system writes a page whole, but a kill may fall between two

std::vector<YmKVDataBase*>& OpenFiles() {
    static std::vector<YmKVDataBase*> open;
    return open;
}

std::set<std::filesystem::path>& UnreadableFiles() {
    static std::set<std::filesystem::path> files;
    return files;
}

struct HeldBack {
    bool holds = false, refused = false;
    std::vector<YmKVDataBase*> files;
    std::vector<YmKVDataBase::Change> changes;
};
HeldBack& Held() {
    static HeldBack held;
    return held;
}

size_t SlotSize(YmKVBlockState state) { return state == YmKVBlockState::基础数据 ? BasicSize : BytesSize; }
bool IsPart(YmKVDataType type) { return type == YmKVDataType::t_BytesData || type == YmKVDataType::t_StringData; }
bool IsLong(YmKVDataType type) { return type == YmKVDataType::t_Bytes || type == YmKVDataType::t_String; }
bool IsBasic(YmKVDataType type) { return type >= YmKVDataType::t_Bool && type <= YmKVDataType::t_Decimal; }
bool BelongsTo(YmKVBlockState state, YmKVDataType type) {
    return state == YmKVBlockState::基础数据 ? IsBasic(type) : IsPart(type) || IsLong(type);
}
YmKVDataType PartOf(YmKVDataType type) { return YmKVDataType(int(type) + 1); }
YmKVDataType TypeAt(const char* record) { return YmKVDataType(uint8_t(record[0])); }

template <class T>
T Load(const char* from) {
    T value;
    std::memcpy(&value, from, sizeof value);
    return value;
}

bool IsBlank(std::string_view bytes) { return bytes.find_first_not_of('\0') == bytes.npos; }

template <class T>
void Store(std::string& record, size_t at, const T& value) {
    std::memcpy(&record[at], &value, sizeof value);
}

bool IsUtf8(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        uint8_t lead = uint8_t(text[i]);
        size_t length = lead < 0x80 ? 1 : lead < 0xC2 ? 0 : lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : lead < 0xF5 ? 4 : 0;
        if (length == 0 || length > text.size() - i) return false;
        for (size_t k = 1; k < length; ++k) {
            if ((text[i + k] & 0xC0) != 0x80) return false;
        }
        i += length;
    }
    return true;
}

bool IsKey(std::string_view text) { return !text.empty() && text.find('\0') == text.npos && IsUtf8(text); }

// A block's mark is one byte, whose loss mustn't cost the block. Where a long record begins, a short one would too.
bool MarkFits(std::string_view block, YmKVBlockState mark) {
    if (mark == YmKVBlockState::空) return IsBlank(block.substr(DataStart));
    if (mark != YmKVBlockState::基础数据 && mark != YmKVBlockState::动态数据) return false;
    for (size_t at = DataStart; at < block.size(); at += BytesSize)
        if (auto type = TypeAt(&block[at]); type != YmKVDataType::None && !BelongsTo(mark, type)) return false;
    return true;
}

// The kind that most of its records speak for. A block without any is free.
YmKVBlockState KindOf(std::string_view block) {
    auto records = [&](YmKVBlockState state) {
        int sound = 0;
        for (size_t at = DataStart; at < block.size(); at += SlotSize(state)) {
            auto type = TypeAt(&block[at]);
            size_t length = uint8_t(block[at + 1]);
            sound += BelongsTo(state, type) && (IsPart(type) || (length <= MaxKey && IsKey(block.substr(at + 2, length))));
        }
        return sound;
    };
    int basic = records(YmKVBlockState::基础数据), dynamic = records(YmKVBlockState::动态数据);
    return basic + dynamic == 0 ? YmKVBlockState::空 : basic > dynamic ? YmKVBlockState::基础数据 : YmKVBlockState::动态数据;
}

std::string NewRecord(std::string_view id, YmKVDataType type, size_t size) {
    std::string record(size, '\0');
    record[0] = char(type);
    record[1] = char(id.size());
    id.copy(&record[2], id.size());
    return record;
}

bool WriteAt(int file, int64_t address, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = pwrite(file, bytes.data(), bytes.size(), address);
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        address += written;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}
} // namespace

std::string YmDecimal::ToText() const {
    std::string digits;
    for (auto rest = (unsigned __int128)high << 64 | uint64_t(middle) << 32 | low; rest || digits.empty(); rest /= 10) {
        digits.insert(digits.begin(), char('0' + int(rest % 10)));
    }
    size_t scale = flags >> 16 & 0xFF;
    if (digits.size() <= scale) digits.insert(0, scale + 1 - digits.size(), '0');
    if (scale) digits.insert(digits.size() - scale, ".");
    return (flags >> 31 ? "-" : "") + digits;
}

// ---------------------------------------------------------------- opening and closing

YmKVDataBase::YmKVDataBase(const std::filesystem::path& file, Forget forget) : m_FileName(file.string()) {
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    if (error) Log::Error("文件夹创建失败:{}, Exception:{}", file.parent_path().string(), error.message());

    const int handle = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    const bool free = handle >= 0 && (flock(handle, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK); // some network folders know no locks
    const auto image = free ? Files::Read(file) : std::nullopt;
    const bool newer = image && SaveFileState::IsNewer(*image);
    if (image && !newer) {
        m_Image = *image;
        Open(); // in memory yet: what was found is kept aside before it is mended, or it would pass for whole at the next start
    }
    if (!m_Open || (m_Damaged && !SaveFileState::SetIncomplete(file, *image))) {
        Log::Error("打开KV数据库文件失败,File:{}, Exception:{}", m_FileName, newer ? "a newer version's" : std::strerror(errno));
        Close();
        if (handle >= 0) close(handle);
        UnreadableFiles().insert(file);
        return;
    }
    m_File = handle;
    m_Forget = std::move(forget);
    UnreadableFiles().erase(file);
    OpenFiles().push_back(this);
    if (m_Damaged) Log::Error("{} was damaged. What can be read is mended, and the file as it was lies beside it", m_FileName);
    if (m_Image == *image) return;
    m_Image = *image;
    Open(); // anew, now that the file follows what is mended
}

std::unique_ptr<YmKVDataBase> YmKVDataBase::FromBytes(std::string image) {
    std::unique_ptr<YmKVDataBase> dataBase(new YmKVDataBase);
    dataBase->m_Image = std::move(image);
    dataBase->Open();
    return dataBase;
}

YmKVDataBase::~YmKVDataBase() {
    m_Forget = {}; // the owner is ending too
    if (m_Open) Close();
}

void YmKVDataBase::Open() {
    m_Open = true;
    m_Damaged = false;
    if (m_Image.size() < HeaderSize || Load<int32_t>(m_Image.data()) != Version) {
        m_Damaged = !IsBlank(m_Image) || m_Image.size() > HeaderSize; // else a kill fell into its making
        WriteHeader();
    }
    if (size_t rest = (m_Image.size() - HeaderSize) % BlockSize; IsBlank(std::string_view(m_Image).substr(m_Image.size() - rest))) {
        m_Image.resize(m_Image.size() - rest); // a block in the making
    } else {
        m_Damaged = true;
        const bool basic = YmKVBlockState(uint8_t(m_Image[m_Image.size() - rest])) == YmKVBlockState::基础数据;
        const size_t half = basic && rest > DataStart ? (rest - DataStart) % BasicSize : 0; // of a number is none
        m_Image.resize(m_Image.size() - half);
        Put(int64_t(m_Image.size()), std::string(BlockSize - rest + half, '\0'));
    }
    ReadImage();
    DropUnreadable();
    Finish();
}

void YmKVDataBase::Close() {
    if (m_File >= 0) Log::Warning("数据库关闭:{}", m_FileName);
    std::erase(OpenFiles(), this);
    LeaveHeld();
    if (m_File >= 0) {
        if (m_Changed && fdatasync(m_File) != 0) Log::Error("Dispose刷新binaryWriter,{},出错：{}", m_FileName, std::strerror(errno));
        close(std::exchange(m_File, -1));
    }
    m_Open = m_Changed = false;
    m_Image.clear();
    m_Blocks.clear();
    m_Records.clear();
    if (m_Forget) m_Forget();
}

bool YmKVDataBase::CloseAll(const std::filesystem::path& folder) {
    for (YmKVDataBase* dataBase : std::vector(OpenFiles())) {
        bool stillOpen = std::ranges::count(OpenFiles(), dataBase) != 0;
        if (stillOpen && std::filesystem::path(dataBase->m_FileName).parent_path() == folder) dataBase->Close();
    }
    return std::ranges::none_of(UnreadableFiles(), [&](auto& file) { return file.parent_path() == folder; });
}

void YmKVDataBase::WriteHeader() {
    if (m_Image.size() < HeaderSize) Put(int64_t(m_Image.size()), std::string(size_t(HeaderSize) - m_Image.size(), '\0'));
    Put(0, {reinterpret_cast<const char*>(&Version), sizeof Version});
}

void YmKVDataBase::ReadImage() {
    m_Blocks.clear();
    m_Records.clear();
    for (int64_t address = HeaderSize; address + BlockSize <= int64_t(m_Image.size()); address += BlockSize) {
        std::string_view block(&m_Image[size_t(address)], BlockSize);
        auto mark = YmKVBlockState(uint8_t(block[0])), state = mark;
        if (!MarkFits(block, mark)) {
            m_Damaged = true;
            state = KindOf(block);
            Log::Warning("KV数据库,区块标记{}不正确,File:{},addr:{}", int(mark), m_FileName, address);
            Put(address, state == YmKVBlockState::空 ? std::string(BlockSize, '\0') : std::string(1, char(state)));
        }
        if (state == YmKVBlockState::空) continue;
        m_Blocks.push_back({state, address, std::vector<bool>((BlockSize - DataStart) / SlotSize(state))});
        ReadBlock(m_Blocks.back());
    }
}

void YmKVDataBase::ReadBlock(Block& block) {
    for (size_t slot = 0; slot < block.taken.size(); ++slot) {
        int64_t address = block.address + DataStart + int64_t(slot * SlotSize(block.state));
        const char* record = &m_Image[size_t(address)];
        auto type = TypeAt(record);
        if (type == YmKVDataType::None) continue;
        if (!IsPart(type) || !BelongsTo(block.state, type)) {
            size_t length = uint8_t(record[1]);
            std::string_view key(record + 2, std::min(length, MaxKey));
            if (length > MaxKey || !IsKey(key) || !BelongsTo(block.state, type)) {
                m_Damaged = true;
                if (length > MaxKey) Log::Error("KV数据库,KeyLen长度超过62,File:{},addr:{}", m_FileName, address);
                else Log::Error("KV数据库,ReadKey出错,File:{},addr:{},Type:{}", m_FileName, address, int(type));
                Put(address, {"\0", 1});
                continue;
            }
            if (!m_Records.try_emplace(std::string(key), Record{type, address}).second) {
                // No damage: a kill fell between a value's new record and the end of its old one, and either is whole.
                Log::Warning("KV数据库,数据Key重复！File:{},Key:{}", m_FileName, key);
                Put(address, {"\0", 1}); // or it would come back once the first one is deleted
                continue;
            }
        }
        block.taken[slot] = true;
        ++block.used;
    }
}

// Frees the heads of values that can't be read. The file is sound again, and so are the copies of it that others check. The
// parts behind a head stay: a broken chain may lead into another value.
void YmKVDataBase::DropUnreadable() {
    std::erase_if(m_Records, [&](auto& entry) {
        auto& [key, record] = entry;
        std::string value;
        if (!IsLong(record.type) || Load<int32_t>(Value(key, record.type)) == 0 || ReadLongValue(key, record.type, value)) return false;
        size_t slot = 0;
        Block* block = FindSlot(record.address, slot);
        block->taken[slot] = false;
        --block->used;
        Put(record.address, {"\0", 1});
        return m_Damaged = true;
    });
}

// ---------------------------------------------------------------- reading

const YmKVDataBase::Record* YmKVDataBase::Find(std::string_view id, YmKVDataType type) const {
    auto found = m_Records.find(id);
    return found != m_Records.end() && found->second.type == type ? &found->second : nullptr;
}

const char* YmKVDataBase::Value(std::string_view id, YmKVDataType type) const {
    const Record* record = Find(id, type);
    return record ? &m_Image[size_t(record->address) + ValueStart] : nullptr;
}

std::string YmKVDataBase::ReadBytes(std::string_view id, std::string_view defaultValue) const {
    std::string value;
    return ReadLongValue(id, YmKVDataType::t_Bytes, value) ? value : std::string(defaultValue);
}

std::string YmKVDataBase::ReadString(std::string_view id, std::string_view defaultValue) const {
    std::string value;
    return ReadLongValue(id, YmKVDataType::t_String, value) ? value : std::string(defaultValue);
}

bool YmKVDataBase::ReadLongValue(std::string_view id, YmKVDataType type, std::string& value) const {
    const Record* record = Find(id, type);
    if (!record || size_t(record->address) + BytesSize > m_Image.size()) return false;
    const char* head = &m_Image[size_t(record->address)];
    auto length = Load<int32_t>(head + ValueStart);
    if (length <= 0) return false;

    auto fail = [&](std::string_view what) {
        Log::Error("读入{}出错,ID:{}，{}，文件:{}", type == YmKVDataType::t_String ? "String" : "Bytes", id, what, m_FileName);
        return false;
    };
    size_t size = size_t(length);
    if (size > m_Image.size()) return fail("数据块不正确");
    value.assign(head + DataInHead, std::min(size, HeadBytes));
    if (size > HeadBytes) {
        auto next = Load<int64_t>(head + NextInHead);
        while (value.size() < size) {
            if (next < 0 || next > int64_t(m_Image.size() - BytesSize)) return fail("数据块不完整");
            const char* part = &m_Image[size_t(next)];
            if (TypeAt(part) != PartOf(type)) return fail("数据块不正确");
            value.append(part + DataInPart, std::min(size - value.size(), PartBytes));
            next = Load<int64_t>(part + NextInPart);
        }
        if (next != 0) return fail("数据块不正确"); // it runs in a circle, or into another value
    }
    return type == YmKVDataType::t_Bytes || IsUtf8(value) || fail("UTF8转码异常");
}

std::vector<YmKVDataBase::Entry> YmKVDataBase::ReadAllData(std::string_view idStart) const {
    std::vector<Entry> entries;
    for (auto& [key, record] : m_Records) {
        if (!key.starts_with(idStart)) continue;
        std::string value;
        switch (record.type) {
        case YmKVDataType::t_Bool: value = ReadBool(key) ? "true" : "false"; break;
        case YmKVDataType::t_Byte: value = std::to_string(ReadByte(key)); break;
        case YmKVDataType::t_SByte: value = std::to_string(ReadSByte(key)); break;
        case YmKVDataType::t_Short: value = std::to_string(ReadShort(key)); break;
        case YmKVDataType::t_UShort: value = std::to_string(ReadUShort(key)); break;
        case YmKVDataType::t_Int: value = std::to_string(ReadInt(key)); break;
        case YmKVDataType::t_UInt: value = std::to_string(ReadUInt(key)); break;
        case YmKVDataType::t_Long: value = std::to_string(ReadLong(key)); break;
        case YmKVDataType::t_ULong: value = std::to_string(ReadULong(key)); break;
        case YmKVDataType::t_Float: value = fmt::to_string(ReadFloat(key)); break;
        case YmKVDataType::t_Double: value = fmt::to_string(ReadDouble(key)); break;
        case YmKVDataType::t_Decimal: value = ReadDecimal(key).ToText(); break;
        case YmKVDataType::t_String: value = ReadString(key); break;
        case YmKVDataType::t_Bytes: value = fmt::format("{} bytes", ReadBytes(key).size()); break;
        default: break;
        }
        entries.push_back({key, record.type, std::move(value)});
    }
    std::ranges::sort(entries, {}, &Entry::key);
    return entries;
}

void YmKVDataBase::DebugAllData() const {
    std::string text = m_FileName + ":\n";
    for (auto& entry : ReadAllData()) text += entry.key + "->" + entry.value + "\n";
    Log::Info("{}", text);
}

// ---------------------------------------------------------------- writing

bool YmKVDataBase::CanStore(std::string_view id) const {
    if (!m_Open && Held().holds) Held().refused = true;
    if (!m_Open || id.empty()) return false;
    if (id.size() <= MaxKey) return true;
    Log::Error("KV数据库,写入新的KeyLen长度超过62,Id:{},File:{}", id, m_FileName);
    return false;
}

bool YmKVDataBase::WriteValue(std::string_view id, YmKVDataType type, std::string_view value) {
    if (!CanStore(id)) return false;
    Hold(id, type, value);
    if (const Record* same = Find(id, type)) {
        Put(same->address + int64_t(ValueStart), value);
        return Finish();
    }
    std::string record = NewRecord(id, type, BasicSize);
    value.copy(&record[ValueStart], value.size());
    Place(id, TakeSlot(YmKVBlockState::基础数据), record);
    return Finish();
}

bool YmKVDataBase::WriteRecord(std::string_view id, const YmKVDataBase& from, std::string_view record) {
    auto found = from.m_Records.find(record);
    if (id.empty() || found == from.m_Records.end()) return false;
    YmKVDataType type = found->second.type;
    if (type <= YmKVDataType::t_Decimal) return WriteValue(id, type, std::string(from.Value(record, type), BasicSize - ValueStart));
    std::string value;
    return from.ReadLongValue(record, type, value) && WriteLongValue(id, type, value);
}

// The parts behind the head are written first, then the head takes the old one's place, then the old parts are freed.
bool YmKVDataBase::WriteLongValue(std::string_view id, YmKVDataType type, std::string_view value) {
    if (!CanStore(id)) return false;
    Hold(id, type, value);
    const Record* old = Find(id, type);
    bool inPlace = old && old->address / PageSize == (old->address + int64_t(BytesSize) - 1) / PageSize;
    int64_t address = inPlace ? old->address : TakeSlot(YmKVBlockState::动态数据);

    std::string head = NewRecord(id, type, BytesSize);
    Store(head, ValueStart, int32_t(value.size()));
    value.copy(&head[DataInHead], HeadBytes);
    value.remove_prefix(std::min(value.size(), HeadBytes));

    std::vector<int64_t> parts((value.size() + PartBytes - 1) / PartBytes);
    for (int64_t& part : parts) part = TakeSlot(YmKVBlockState::动态数据);
    if (!parts.empty()) Store(head, NextInHead, parts[0]);
    for (size_t i = 0; i < parts.size(); ++i) {
        std::string part(BytesSize, '\0');
        part[0] = char(PartOf(type));
        if (i + 1 < parts.size()) Store(part, NextInPart, parts[i + 1]);
        value.copy(&part[DataInPart], PartBytes, i * PartBytes);
        Put(parts[i], part);
    }

    if (inPlace) {
        auto oldParts = Load<int64_t>(&m_Image[size_t(address) + NextInHead]);
        Put(address, head);
        FreeRecords(oldParts);
    } else {
        Place(id, address, head);
    }
    return Finish();
}

// A new record counts from the moment at which its type is written, so that comes last. Whatever held the key goes then.
void YmKVDataBase::Place(std::string_view id, int64_t address, std::string_view record) {
    Put(address + 1, record.substr(1));
    Put(address, record.substr(0, 1));
    auto type = TypeAt(record.data());
    auto [entry, isNew] = m_Records.try_emplace(std::string(id), Record{type, address});
    if (isNew) return;
    Record old = std::exchange(entry->second, {type, address});
    if (old.type != type) Log::Warning("数据:{}，切换类型:{}->{}", id, NameOf(old.type), NameOf(type));
    FreeRecords(old.address);
}

bool YmKVDataBase::Delete(std::string_view id) {
    auto found = m_Records.find(id);
    if (found == m_Records.end()) return true;
    Hold(id, YmKVDataType::None, {});
    int64_t address = found->second.address;
    m_Records.erase(found);
    FreeRecords(address);
    return Finish();
}

bool YmKVDataBase::DeleteAll(std::string_view idStart) {
    std::vector<std::string> keys;
    for (auto& [key, record] : m_Records) {
        if (key.starts_with(idStart)) keys.push_back(key);
    }
    bool done = true;
    for (auto& key : keys) done &= Delete(key);
    return done;
}

bool YmKVDataBase::Clear() {
    if (!m_Open) return false;
    bool done = m_File < 0 || ftruncate(m_File, HeaderSize) == 0;
    if (done) {
        LeaveHeld();
        m_Image.resize(HeaderSize);
        ReadImage();
        m_Changed = true;
        Log::Warning("数据库清理完成,File:{}", m_FileName);
    } else {
        Log::Error("Clear KV数据库失败,File:{}, Exception:{}", m_FileName, std::strerror(errno));
    }
    if (m_Forget) m_Forget();
    return done;
}

// ---------------------------------------------------------------- slots

int64_t YmKVDataBase::TakeSlot(YmKVBlockState state) {
    auto block = std::ranges::find_if(m_Blocks, [&](const Block& b) { return b.state == state && b.used < int(b.taken.size()); });
    if (block == m_Blocks.end()) {
        if (m_Image.size() < HeaderSize) WriteHeader(); // the disk was full when the file was made
        int64_t address = HeaderSize;
        while (std::ranges::count(m_Blocks, address, &Block::address)) address += BlockSize;
        Put(address + DataStart, std::string(size_t(BlockSize - DataStart), '\0'));
        Put(address, std::string(1, char(state)));
        Log::Warning("数据库创建新的数据区块，index:{},State:{},file:{}", (address - HeaderSize) / BlockSize, NameOf(state), m_FileName);
        m_Blocks.push_back({state, address, std::vector<bool>((BlockSize - DataStart) / SlotSize(state))});
        block = m_Blocks.end() - 1;
    }
    auto slot = std::ranges::find(block->taken, false) - block->taken.begin();
    block->taken[size_t(slot)] = true;
    ++block->used;
    return block->address + DataStart + slot * int64_t(SlotSize(state));
}

YmKVDataBase::Block* YmKVDataBase::FindSlot(int64_t address, size_t& slot) {
    if (address < HeaderSize) return nullptr;
    int64_t inBlock = (address - HeaderSize) % BlockSize;
    auto block = std::ranges::find(m_Blocks, address - inBlock, &Block::address);
    if (block == m_Blocks.end() || inBlock < DataStart || size_t(inBlock - DataStart) % SlotSize(block->state)) return nullptr;
    slot = size_t(inBlock - DataStart) / SlotSize(block->state);
    return &*block;
}

// Frees a record and the parts behind it, first things first: what a kill leaves of them is out of reach.
void YmKVDataBase::FreeRecords(int64_t address) {
    for (bool first = true; address > 0; first = false) {
        size_t slot = 0;
        Block* block = FindSlot(address, slot);
        const char* record = block ? &m_Image[size_t(address)] : nullptr;
        if (!block || !block->taken[slot] || (!first && !IsPart(TypeAt(record)))) {
            Log::Error("KV数据库,删除数据出现错误,无法找到区块:{},地址对应的数据记录，File:{},addr:{}", (address - HeaderSize) / BlockSize,
                       m_FileName, address);
            return;
        }
        auto type = TypeAt(record);
        bool hasParts = block->state == YmKVBlockState::动态数据;
        int64_t next = !hasParts      ? 0
                       : IsPart(type) ? Load<int64_t>(record + NextInPart)
                       : IsLong(type) ? Load<int64_t>(record + NextInHead)
                                      : 0;
        block->taken[slot] = false;
        --block->used;
        Put(address, std::string(SlotSize(block->state), '\0'));
        address = next;
    }
}

// ---------------------------------------------------------------- the file

void YmKVDataBase::Put(int64_t address, std::string_view bytes) {
    if (m_Failed) return;
    size_t at = size_t(address), end = at + bytes.size();
    m_Undo.push_back({address, at < m_Image.size() ? m_Image.substr(at, bytes.size()) : std::string(), m_Image.size(), {}});
    if (end > m_Image.size()) m_Image.resize(end);
    bytes.copy(&m_Image[at], bytes.size());
    if (m_Held) m_Undo.back().held = bytes;
    else m_Failed = m_File >= 0 && !WriteAt(m_File, address, bytes);
}

// Ends a change: it is whole, or everything it touched is put back.
bool YmKVDataBase::Finish() {
    if (m_Held) return true;
    if (!m_Failed) {
        m_Changed |= !m_Undo.empty();
        m_Undo.clear();
        return true;
    }
    Log::Error("数据库写入失败,File:{}, Exception:{}", m_FileName, std::strerror(errno));
    PutBack();
    SaveFileState::OnRefused().Call();
    return false;
}

void YmKVDataBase::PutBack() {
    while (!m_Undo.empty()) {
        Undo& undo = m_Undo.back();
        undo.before.copy(&m_Image[size_t(undo.address)], undo.before.size());
        WriteAt(m_File, undo.address, undo.before);
        m_Image.resize(undo.fileSize);
        m_Undo.pop_back();
    }
    if (ftruncate(m_File, int64_t(m_Image.size())) != 0)
        Log::Error("数据库写入失败,File:{}, Exception:{}", m_FileName, std::strerror(errno));
    m_Failed = false;
    ReadImage();
}

// ---------------------------------------------------------------- holding back

void YmKVDataBase::HoldBack() { Held() = {.holds = true}; }
const std::vector<YmKVDataBase::Change>* YmKVDataBase::HeldChanges() { return Held().refused ? nullptr : &Held().changes; }

void YmKVDataBase::Hold(std::string_view id, YmKVDataType type, std::string_view value) {
    if (!Held().holds || m_File < 0) return;
    if (!std::exchange(m_Held, true)) Held().files.push_back(this);
    Held().changes.push_back({m_FileName, std::string(id), type, std::string(value)});
}

void YmKVDataBase::LeaveHeld() {
    if (!std::exchange(m_Held, false)) return;
    m_Undo.clear();
    std::erase(Held().files, this);
    std::erase_if(Held().changes, [&](const Change& change) { return change.file == m_FileName; });
}

bool YmKVDataBase::WriteHeld() {
    for (YmKVDataBase* file : Held().files) {
        if (std::ranges::all_of(file->m_Undo, [&](const Undo& step) { return WriteAt(file->m_File, step.address, step.held); })) continue;
        Log::Error("数据库写入失败,File:{}, Exception:{}", file->m_FileName, std::strerror(errno));
        DropHeld();
        return false;
    }
    for (YmKVDataBase* file : std::exchange(Held(), {}).files) {
        file->m_Held = false;
        file->Finish();
    }
    return true;
}

void YmKVDataBase::DropHeld() {
    for (YmKVDataBase* file : std::exchange(Held(), {}).files) {
        file->m_Held = false;
        file->PutBack();
        if (file->m_Forget) file->m_Forget();
    }
}

bool YmKVDataBase::Apply(const Change& change) {
    if (change.type == YmKVDataType::None) return Delete(change.key);
    if (IsLong(change.type)) return WriteLongValue(change.key, change.type, change.value);
    bool sound = change.type <= YmKVDataType::t_Decimal && change.value.size() <= BasicSize - ValueStart;
    return sound && WriteValue(change.key, change.type, change.value);
}

// ---------------------------------------------------------------- whole images

bool YmKVDataBase::IsSound(std::string_view bytes) { return !FromBytes(std::string(bytes))->m_Damaged; }

bool YmKVDataBase::WriteToFile(const std::filesystem::path& file, std::string_view data) {
    if (!IsSound(data)) {
        Log::Error("refused {} bytes for {}: not a sound save file", data.size(), file.string());
        return false;
    }
    if (!Files::Replace(file, data)) return false;
    SaveFileState::SetWhole(file);
    Log::Warning("YmKVDatabase.WriteToFile:{},{}bytes", file.string(), data.size());
    for (YmKVDataBase* dataBase : std::vector(OpenFiles())) { // not before: the bytes may be its own
        if (dataBase->m_FileName == file.string()) dataBase->Close();
    }
    return true;
}
