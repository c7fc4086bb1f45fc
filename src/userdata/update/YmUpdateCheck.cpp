/*
 * Decides whether an update is offered or forced. The remote parameters hold a JSON text within
 * JSON; from it the entry for this store or, failing that, its channel is picked and kept. Its
 * versions are then compared with the installed one by rules that differ between the Chinese
 * channels and the others.
 */
#include "userdata/update/YmUpdateCheck.h"

#include "engine/core/Words.h"
#include "engine/files/Json.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/player/GUserData.h"

#include <nlohmann/json.hpp>

namespace {
constexpr std::pair<StoreChannel, const char*> EntryOfChannel[] = {
    {StoreChannel::Ym_GOOGLEPLAY, "googleplay"}, {StoreChannel::Ym_GOOGLEPLAY_PAD, "googleplay"}, {StoreChannel::Ym_IOS, "ios"},
    {StoreChannel::Ym_IOS_CN, "ios_cn"},         {StoreChannel::Ym_Android_CN, "android_cn"},     {StoreChannel::Ym_HARMONY, "android_cn"},
};
constexpr std::string_view StoresWithAnEntry[] = {"taptap", "honor", "xiaomi", "hykb", "oppo", "vivo"};
constexpr std::string_view StoresThatUpdateThemselves[] = {"harmony", "huawei", "channel233"};

struct YmVersionConfigData {
    int version = 0;
    std::string upgrade; // JSON once more: an entry for each channel
    void Describe(Fields& f) { f("version", &version), f("upgrade", &upgrade); }
};

class YmVersionConfigChannel {
public:
    // Text that isn't JSON leaves a null value, in which find meets the end, so Entry gives
    // nothing for any name.
    explicit YmVersionConfigChannel(const std::string& text) : m_Entries(IsJson(text) ? Json::parse(text) : Json()) {}
    std::optional<YmVersionConfig> Entry(const std::string& name) const {
        YmVersionConfig entry;
        auto found = m_Entries.find(name);
        if (found == m_Entries.end() || !found->is_object() || !ReadJson(entry, *found, "upgrade")) return std::nullopt;
        return entry;
    }

private:
    Json m_Entries;
};

std::optional<YmVersionConfig> EntryOfThisStore(const std::string& configString) {
    YmVersionConfigData data;
    if (!IsJson(configString) || !ReadJsonText(data, configString, "the remote parameters")) return std::nullopt;
    YmVersionConfigChannel channels(data.upgrade);

    std::string store = YmBaseSDKManager::Instance().getChannelName();
    // Comes before the look at the channel: "huawei" gets no entry even where "android_cn" has
    // one.
    if (std::ranges::count(StoresThatUpdateThemselves, store)) return std::nullopt;
    // A store's own entry counts once it names a latest version. With that empty or the entry
    // absent, the one of the channel is used.
    if (std::ranges::count(StoresWithAnEntry, store))
        if (auto own = channels.Entry(store); own && !own->latestVersion.empty()) return own;
    for (auto& [channel, name] : EntryOfChannel)
        if (channel == YmGameConfigManager::Instance().Channel()) return channels.Entry(name);
    return std::nullopt;
}
} // namespace

YmUpdateCheck::CheckVersionResult YmUpdateCheck::CheckVersion(const std::string& configString) {
    // Replaced on each check, even by nothing, so a pointer from CurrentVersionConfig holds until
    // the next check at most.
    _currentVersionConfig = EntryOfThisStore(configString);
    if (!_currentVersionConfig) return {};

    const YmVersionConfig& entry = *_currentVersionConfig;
    std::string installed = YmBaseSDKManager::Instance().GetVersionName();
    bool china = YmGameConfigManager::Instance().IsAndroidCN() || YmGameConfigManager::Instance().IsHarmony();
    // The two answers are independent: an installed version in the forced list, matched as exact
    // text, forces an update even if no newer one is announced. The minimum goes through
    // NeedUpdate and so follows its limits too.
    return {NeedUpdate(entry.latestVersion, installed, china),
            std::ranges::count(entry.forceUpdateVersions, installed) || NeedUpdate(entry.minVersion, installed, china)};
}

bool YmUpdateCheck::NeedUpdate(std::string_view versionN, std::string_view version, bool isChannelCN) {
    struct {
        int major, minor, patch;
    } remote, installed;
    if (!GetVersionCode(versionN, remote.major, remote.minor, remote.patch)) return false;
    if (!GetVersionCode(version, installed.major, installed.minor, installed.patch)) return false;
    // A higher major decides alone: 2.1000.0 is announced to 1.4.0, while 1.1000.0 isn't, because
    // of its four-digit minor.
    if (remote.major != installed.major) return remote.major > installed.major;
    // A minor of four digits names a line of patches: only its patches are announced.
    if (remote.minor != installed.minor) return remote.minor > installed.minor && remote.minor >= 0 && remote.minor <= 999;
    // With major and minor equal, 1.4.9 is announced to 1.4.2 on the Chinese channels alone, but
    // 1.1000.3 to 1.1000.2 everywhere.
    return remote.patch > installed.patch && (isChannelCN || (remote.minor >= 1000 && remote.minor <= 9999));
}

bool YmUpdateCheck::GetVersionCode(std::string_view version, int& major, int& minor, int& patch) {
    const auto parts = Pieces(version, '.');
    // With fewer than three parts all numbers become 0, so the outputs are set even on failure. A
    // part that gives no number counts as 0 without failing the whole, and a fourth part is
    // ignored.
    auto number = [&](std::size_t i) { return parts.size() > 2 ? ReadNumber(Trim(parts[i])).value_or(0) : 0; };
    major = number(0), minor = number(1), patch = number(2);
    return parts.size() > 2;
}

void YmUpdateCheck::SetUpdatedVersion(const std::string& version) {
    GUserData::Instance().GetDataBase()->WriteString(KEY_UPDATE_VERSION_RECORD, version);
}
std::string YmUpdateCheck::getRecordedUpdatedVersion() {
    return GUserData::Instance().GetDataBase()->ReadString(KEY_UPDATE_VERSION_RECORD);
}
