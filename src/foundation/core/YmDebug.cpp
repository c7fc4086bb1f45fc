/*
 * Writes messages to the engine's log as the switches allow, and hands all but plain logs to the
 * hook.
 */
#include "foundation/core/YmDebug.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"

YmDebug& YmDebug::Instance() { return Instances::Of<YmDebug>(); }

void YmDebug::Write(LogType type, const std::string& text) const {
    if (type == LogType::Log) {
        if (EnableLog) ::Log::Info("{}", text);
        return;
    }
    // Other types than Error are written as warnings, but the hook gets the type unchanged.
    bool error = type == LogType::Error;
    if (error ? EnableLogError : EnableLogWarning) ::Log::Write(error ? ::Log::Level::Error : ::Log::Level::Warning, text);
    if (m_OnOutputLog) m_OnOutputLog(type, text);
}
