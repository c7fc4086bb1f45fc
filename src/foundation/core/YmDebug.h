#pragma once
#include "engine/core/Enum.h"

#include <fmt/format.h>

#include <functional>
#include <string>

#define LOG_TYPES(X) X(Error, 0) X(Assert, 1) X(Warning, 2) X(Log, 3) X(Exception, 4)
NAMED_ENUM(LogType, LOG_TYPES)

// The game's log. Beyond the engine's it hands warnings and errors to a hook, by which they reach analytics.
// What must not leave the device goes to `Log` itself.
class YmDebug {
public:
    using OutputLog = std::function<void(LogType, const std::string&)>;
    bool EnableLog = true, EnableLogWarning = true, EnableLogError = true; // for the engine's log; the hook hears all the same
    OutputLog m_OnOutputLog;

    static YmDebug& Instance();
    static void SetOnOutputLog(OutputLog hook) { Instance().m_OnOutputLog = std::move(hook); }

    template <class... Args>
    static void Log(fmt::format_string<Args...> text, Args&&... args) {
        Instance().Write(LogType::Log, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void LogWarning(fmt::format_string<Args...> text, Args&&... args) {
        Instance().Write(LogType::Warning, fmt::format(text, std::forward<Args>(args)...));
    }
    template <class... Args>
    static void LogError(fmt::format_string<Args...> text, Args&&... args) {
        Instance().Write(LogType::Error, fmt::format(text, std::forward<Args>(args)...));
    }

private:
    void Write(LogType type, const std::string& text) const;
};
