#include "foundation/tables/YmGameConfigManager.h"

#include "engine/files/Asset.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/frame/Time.h"

static const AssetKey Record("Assets/GameCfg/Resources/gcfg.json");
static constexpr const char* KEY_INSTALL_TIME = "install_time";

void YmGameConfigManager::Init() {
    if (Assets::Exists(Record)) ReadJsonText(m_YmCGameCFG, Assets::ReadText(Record, ""), Record);
    if (m_YmCGameCFG.channel.empty()) SetChannel(CHANNEL::Ym_GOOGLEPLAY);

    if (!Settings::Has(KEY_INSTALL_TIME)) Settings::Set(KEY_INSTALL_TIME, std::to_string(Time::Clock().ticks / TimeSpan::TicksASecond));
    installTime = std::strtoll(Settings::Get(KEY_INSTALL_TIME, "").c_str(), nullptr, 10);
}

bool YmGameConfigManager::SaveConfig() const {
    return Files::Replace(fmt::format("content/{}", Record.Text()), WriteJsonText(m_YmCGameCFG, true) + "\n");
}
