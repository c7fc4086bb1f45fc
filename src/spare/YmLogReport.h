#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

#include <deque>
#include <mutex>

// Sends what the engine logs to the maker's log server, in batches. Nothing in the game starts it.
class YmLogReport final : public Component {
    COMPONENT(YmLogReport)
public:
    bool Enable = false; // until then all is dropped

    static YmLogReport& Init(std::string key, std::string tag, int versionCode, int buildSoVersionCode, bool debugMode);
    void Stop() { m_Start = false; } // no more is packed until the next Init; what is packed still goes

private:
    struct LogData {
        std::string c, s; // text and stack trace
        int t = 0;        // a LogType
        std::string d;    // UTC
        void Describe(Fields& f) { f("c", &c), f("s", &s), f("t", &t), f("d", &d); }
    };

    std::string m_Key, m_Tag;
    int m_VersionCode = 0, m_SoVersionCode = 0;
    bool m_DebugMode = false, m_Start = true;
    int m_Listener = 0;
    std::mutex m_Mutex; // workers log too
    std::deque<LogData> m_LogList;
    std::deque<std::string> m_MessageQueue; // batches as JSON
    std::string m_LastLogJsonData;

    void OnEnable() override;
    void OnDestroy() override;
    Task<> Collect();
    Task<> Upload();
    Task<bool> Post(std::string batch);
};
