#include "config/game/CD0_GConfig.h"

#include "config/game/Player.h"
#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "foundation/core/Lists.h"

using Key = Enum_CD0_GConfig_k;
using Item = Enum_CD0_GConfig_data;

void CD0_GConfig::Describe(Fields& f) {
    f("id", &id);
    f("k", &k_enum);
    f("p1", &p1);
    f("p2", &p2);
    f("p3", &p3);
    f("p4", &p4);
    f("p5", &p5);
    f("p6", &p6);
    f("p7", &p7);
    f("p8", &p8);
}

static std::optional<float> ReadFraction(std::string_view text) {
    float number = 0;
    return ReadField(TypeOf<float>(), &number, text) ? std::optional(number) : std::nullopt;
}

void CD0_GConfig::Derive() {
    auto read = [](std::string_view text, int& whole, float& fraction, BigInteger& big) {
        whole = ReadNumber(text).value_or(0);
        fraction = ReadFraction(text).value_or(0);
        big = BigInteger::Parse(text).value_or(BigInteger());
    };
    read(p1, p1_vint, p1_vfloat, p1_BigInteger);
    read(p2, p2_vint, p2_vfloat, p2_BigInteger);
    read(p3, p3_vint, p3_vfloat, p3_BigInteger);
    read(p4, p4_vint, p4_vfloat, p4_BigInteger);
    read(p5, p5_vint, p5_vfloat, p5_BigInteger);
    read(p6, p6_vint, p6_vfloat, p6_BigInteger);
    read(p7, p7_vint, p7_vfloat, p7_BigInteger);
    read(p8, p8_vint, p8_vfloat, p8_BigInteger);
}

int CD0_Item::Count() const {
    PlayerSave* save = Service<PlayerSave>::Get();
    return save ? save->GetConfigValueIntP2(Key::S_道具数量, int(id), 0) : 0;
}

namespace {

// Keys with a list of rows. `unique` is how many columns from p1 on tell them apart; a repeated row is left out,
// with a warning where one is given: row id, key, p1.
struct ListKey {
    Key key;
    int unique;
    std::string_view warning;
};
constexpr ListKey listKeys[] = {
    {Key::世界关卡配置, 1, "CD0_GConfig 重复数据！ID:{0},P1:{2}"},
    {Key::当前开放的游艇活动餐厅_ID, 1, ""},
    {Key::当前开放的迷你餐车餐厅_世界ID1_餐厅ID2, 2, ""},
    {Key::当前开放的季节活动餐厅_世界ID1_餐厅ID2, 2, ""},
    {Key::当前开放的无尽挑战活动餐厅_世界ID1_餐厅ID2, 2, ""},
    {Key::远程存储Key, 1, "CD0_GConfig 重复数据！ID:{0},k:{1},p1:{2}"},
    {Key::S_道具状态, 0, ""},
    {Key::道具列表, 1, "CD0_GConfig 重复数据！ID:{0},k:{1}"},
    {Key::S_道具数量, 0, ""},
    {Key::道具价格, 0, ""},
    {Key::道具解锁关卡, 1, "CD0_GConfig 重复数据！ID:{0},k:{1}"},
};

bool Repeats(const ListKey& kind, const CD0_GConfig& row, const CD0_GConfig& other) {
    return kind.unique > 0 && row.p1 == other.p1 && (kind.unique < 2 || row.p2 == other.p2);
}

} // namespace

void CD0_GConfig_Helper::CacheGConfig(const std::vector<CD0_GConfig>& rows) {
    *this = {};
    for (const CD0_GConfig& row : rows) {
        auto kind = std::ranges::find(listKeys, row.k_enum, &ListKey::key);
        if (kind == std::end(listKeys)) {
            if (!m_CachedGConfigs.emplace(row.k_enum, &row).second)
                Log::Warning("CD0_GConfig 重复数据！ID:{},k:{}", row.id, TextOf(row.k_enum));
            continue;
        }
        Rows& list = m_Lists[row.k_enum];
        if (std::ranges::any_of(list, [&](const CD0_GConfig* other) { return Repeats(*kind, row, *other); })) {
            if (!kind->warning.empty())
                Log::Write(Log::Level::Warning, fmt::format(fmt::runtime(kind->warning), row.id, TextOf(row.k_enum), row.p1));
            continue;
        }
        list.push_back(&row);
        if (row.k_enum == Key::道具列表) m_CachedGConfigs_ItemKeyList.push_back({Item(row.p1_vint), row.p2_vint, row.p3_vint});
    }
}

void CD0_GConfig_Helper::ClearData() {
    m_CachedGConfigs.clear();
    m_CachedGConfigs_ItemKeyList.clear();
    for (Key key : {Key::世界关卡配置, Key::S_道具状态, Key::道具列表, Key::S_道具数量, Key::道具价格}) m_Lists.erase(key);
}

int CD0_GConfig_Helper::GetCfgP1ValueByK(Key key) const {
    const CD0_GConfig* row = GetCD0_GConfigByK(key);
    return row ? row->p1_vint : 0;
}

std::vector<CD0_Item> CD0_GConfig_Helper::GetUserOwendPropsList() const {
    constexpr Item unlimited[] = {Item::超级炊具无限, Item::双倍收入无限, Item::立即烹饪无限, Item::自动上菜无限, Item::获得无限体力一分钟};
    std::vector<CD0_Item> owned;
    for (const CD0_Item& item : m_CachedGConfigs_ItemKeyList)
        if (std::ranges::find(unlimited, item.id) == std::end(unlimited) && item.Count() >= 1) owned.push_back(item);
    return owned;
}

bool CD0_GConfig_Helper::IsSessonEnable(int kitchen) const {
    return std::ranges::any_of(GetConfigSeasonList(), [&](const CD0_GConfig* row) { return row->p2_vint == kitchen; });
}

int CD0_GConfig_Helper::Get_NewWorldId() const {
    const CD0_GConfig* row = GetCD0_GConfigByK(Key::当前启用的最新世界ID);
    return row ? row->p1_vint : 10001;
}

const CD0_GConfig_Helper::Rows& CD0_GConfig_Helper::List(Key key) const {
    static const Rows none;
    auto found = m_Lists.find(key);
    return found == m_Lists.end() ? none : found->second;
}

const CD0_GConfig* CD0_GConfig_Helper::WithP1(Key key, int p1) const {
    for (const CD0_GConfig* row : List(key))
        if (row->p1_vint == p1) return row;
    return nullptr;
}
