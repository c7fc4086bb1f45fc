#pragma once
#include "engine/core/Enum.h"
#include "engine/frame/Task.h"
#include "foundation/core/YmSingleton.h"

#include <optional>
#include <string>

#define ONLINE_PARAM_CHANNELS(X) X(内部测试, 0) X(国内, 1) X(全球, 2)
NAMED_ENUM(YmOnlineParamChannel, ONLINE_PARAM_CHANNELS)

// A JSON file of parameters from the maker's service. It is fetched at most once a day, from 08:00 on.
class YmOnlineParam : public YmSingleton<YmOnlineParam> {
public:
    void Init(std::string appid, YmOnlineParamChannel channel);

    // The text as it was last fetched; empty when it never was, none without an app id. Whoever asks reads it.
    Task<std::optional<std::string>> OnLoadConfig(std::string key = "", int version = 0);

private:
    std::string AppId;
    YmOnlineParamChannel onlineChannel = YmOnlineParamChannel::全球;
    std::optional<std::string> m_JsonConfigValue;

    std::string Host() const; // none by default, and then nothing is asked
    std::string Address(const std::string& key, int version) const;
    std::string ReadCacheFile() const;
    void SaveCacheFile(const std::string& json) const;
};
