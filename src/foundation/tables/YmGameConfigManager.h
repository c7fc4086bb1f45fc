#pragma once
#include "engine/scene/Fields.h"
#include "foundation/core/YmSingleton.h"

#define STORE_CHANNELS(X) \
    X(Ym_GOOGLEPLAY, 0) \
    X(Ym_GOOGLEPLAY_PAD, 1) \
    X(Ym_IOS, 2) \
    X(Ym_IOS_CN, 3) \
    X(Ym_Android_CN, 4) \
    X(Ym_WX, 5) \
    X(Ym_HARMONY, 6)
NAMED_ENUM(StoreChannel, STORE_CHANNELS)

// What a build says of itself: the text "gcfg".
struct YmCGameCFG {
    using CHANNEL = StoreChannel;
    int versionCode = 1;
    std::string version = "v1.0.1";
    std::string channel; // a member's name or number
    int cfgVersionCode = 1;
    int soversion = 0;
    bool tm = false;       // a debug build
    std::string appId;     // by which the real-name service knows the game
    std::string eraseWord; // that a player types to erase everything

    void Describe(Fields& f) {
        f("versionCode", &versionCode);
        f("version", &version);
        f("channel", &channel);
        f("cfgVersionCode", &cfgVersionCode);
        f("soversion", &soversion);
        f("tm", &tm);
        f("appId", &appId);
        f("eraseWord", &eraseWord);
    }
};

// The store that this build is for, which decides many rules elsewhere, and the time of the first start.
class YmGameConfigManager : public SingleTon<YmGameConfigManager> {
public:
    using CHANNEL = StoreChannel;
    static constexpr std::string_view PackageId = "com.pomelune.restaurant";
    YmCGameCFG m_YmCGameCFG;

    CHANNEL Channel() const { return ParseEnum<CHANNEL>(m_YmCGameCFG.channel).value_or(CHANNEL::Ym_GOOGLEPLAY); }
    void SetChannel(CHANNEL channel) { m_YmCGameCFG.channel = NameOf(channel); }
    void SetChannelString(std::string text) { m_YmCGameCFG.channel = std::move(text); }

    bool IsAndroidCN() const { return Channel() == CHANNEL::Ym_Android_CN; }
    bool IsHarmony() const { return Channel() == CHANNEL::Ym_HARMONY; }
    bool IsIOS() const { return Channel() == CHANNEL::Ym_IOS || IsIOSCN(); }
    bool IsIOSCN() const { return Channel() == CHANNEL::Ym_IOS_CN; }
    bool IsAndroid() const { return !IsIOS(); }
    bool IsChannelCN() const { return Channel() > CHANNEL::Ym_IOS; } // the last four

    // Debug panels, cheats and test paths stay off.
    bool CanShowDebugView() const { return false; }
    static bool DebugMode() { return false; }

    bool BuildDebugMode() const { return m_YmCGameCFG.tm; }
    int VersionCode() const { return m_YmCGameCFG.versionCode; }
    int BuildSoVersion() const { return m_YmCGameCFG.soversion; }
    std::int64_t GetInstallTimeSecond() const { return installTime; } // since year 1, local

    bool SaveConfig() const; // writes the record back into the content of the current directory

protected:
    void Init() override;

private:
    std::int64_t installTime = 0;
};
