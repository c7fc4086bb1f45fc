#include "foundation/web/YmOnlineParam.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/files/Web.h"
#include "engine/frame/Time.h"

static constexpr const char* CacheFile = "__onlineparam.json"; // and the setting that holds the time of the next request

void YmOnlineParam::Init(std::string appid, YmOnlineParamChannel channel) {
    AppId = std::move(appid);
    onlineChannel = channel;
}

Task<std::optional<std::string>> YmOnlineParam::OnLoadConfig(std::string key, int version) {
    co_await Seconds(0.2f);
    if (AppId.empty()) co_return std::nullopt;
    if (!m_JsonConfigValue) m_JsonConfigValue = ReadCacheFile();
    if (Host().empty()) co_return m_JsonConfigValue;

    auto due = DateTime::Parse(Settings::Get(CacheFile, ""), "yyyy-MM-dd HH:mm:ss");
    const DateTime now = Time::Clock();
    if (due && now < *due && *due < now.AddDays(2)) co_return m_JsonConfigValue;

    WebAnswer answer = co_await Web::Get(Address(key, version));
    if (answer && !IsJson(answer.text)) // a hotspot's login page, say
        answer.result = WebAnswer::Result::DataProcessingError, answer.error = "the answer is no JSON";
    if (answer) {
        SaveCacheFile(answer.text);
        Settings::Set(CacheFile, now.AddDays(1).Text("yyyy-MM-dd 08:00:00"));
        m_JsonConfigValue = std::move(answer.text);
    } else {
        Log::Error("OnlineParam Request Failed:{}", answer.error);
    }
    co_return m_JsonConfigValue;
}

std::string YmOnlineParam::Host() const {
    const char* services[] = {"params-test", "params", "params-global"};
    return Web::Host(services[int(onlineChannel)]);
}

std::string YmOnlineParam::Address(const std::string& key, int version) const {
    std::string base = Host() + "/app/appid/";
    version = std::max(version, 0);
    return key.find_first_not_of(" \t\r\n") == key.npos ? fmt::format("{}{}/{}.json", base, version, AppId)
                                                        : fmt::format("{}{}/{}/{}.json", base, AppId, version, key);
}

std::string YmOnlineParam::ReadCacheFile() const { return Files::Read(Files::DataFolder() / CacheFile).value_or(""); }
void YmOnlineParam::SaveCacheFile(const std::string& json) const {
    if (!Files::Replace(Files::DataFolder() / CacheFile, json)) Log::Error("OnlineParam Write Cache Failed:{}", CacheFile);
}
