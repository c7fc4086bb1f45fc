#pragma once
#include "foundation/core/YmSingleton.h"
#include "userdata/update/YmVersionConfig.h"

#include <optional>

// Compares the installed version with what the remote parameters say for this store.
class YmUpdateCheck final : public YmSingleton<YmUpdateCheck> {
public:
    static constexpr const char* KEY_UPDATE_VERSION_RECORD = "KEY_UPDATE_VERSION_RECORD";
    struct CheckVersionResult {
        bool needUpdate = false, forceUpdate = false;
    };

    CheckVersionResult CheckVersion(const std::string& configString); // what can't be read means: no update
    const YmVersionConfig* CurrentVersionConfig() const { return _currentVersionConfig ? &*_currentVersionConfig : nullptr; }

    static bool NeedUpdate(std::string_view versionN, std::string_view version, bool isChannelCN); // is the first worth announcing?
    static bool GetVersionCode(std::string_view version, int& major, int& minor, int& patch);      // false with fewer than three parts

    // The version for which the player went to the store; it brings a gift once it runs.
    void SetUpdatedVersion(const std::string& version);
    std::string getRecordedUpdatedVersion();

private:
    std::optional<YmVersionConfig> _currentVersionConfig;
};
