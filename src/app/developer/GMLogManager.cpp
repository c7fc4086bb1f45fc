/*
 * Turns each message of the engine's log into a LogData, stores it and passes it on; a second
 * InitLogo does nothing, so no message is stored twice.
 */
#include "app/developer/GMLogManager.h"

#include "engine/core/Log.h"

GMLogManager::~GMLogManager() {
    if (m_Listener) Log::Unlisten(*m_Listener);
}

void GMLogManager::InitLogo() {
    if (m_Listener) return;
    m_Listener = Log::Listen([this](Log::Level level, std::string_view text) {
        // Indexed by the level's number, so its order must follow Log::Level.
        constexpr LogData::Type types[] = {LogData::Type::Log, LogData::Type::Warning, LogData::Type::Error};
        const LogData data{types[int(level)], fmt::format("{}\n", text)}; // the engine has no stack trace to put behind it
        m_ErrorLogs.push_back(data);
        if (LogAddedDelegate) LogAddedDelegate(data);
    });
}
