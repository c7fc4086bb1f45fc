/*
 * Declares the log's record and the singleton that stores it.
 */
#pragma once
#include "foundation/core/YmSingleton.h"

#include <optional>
#include <string>
#include <vector>

struct LogData {
    enum class Type { Error, Assert, Warning, Log, Exception };
    Type logType = Type::Log;
    std::string msg;
};

// Keeps all that is logged from InitLogo on, for GM_LogPanel.
class GMLogManager final : public SingleTon<GMLogManager> {
public:
    // A single slot: whoever assigns it replaces the listener before. It is called after the
    // record is stored.
    std::function<void(const LogData&)> LogAddedDelegate;

    ~GMLogManager() override;
    void InitLogo();
    const std::vector<LogData>& GetLogs() const { return m_ErrorLogs; }
    void ClearLog() { m_ErrorLogs.clear(); }

private:
    std::vector<LogData> m_ErrorLogs;
    // Empty until InitLogo; the destructor needs the number to unlisten.
    std::optional<int> m_Listener;
};
