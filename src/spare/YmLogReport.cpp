/*
 * Gathers log lines and posts them in batches. The listener appends to m_LogList, Collect turns
 * its oldest lines into JSON in m_MessageQueue, and Upload posts one batch at a time. Lines may
 * come from other threads, so m_LogList is touched only under m_Mutex; the queue is used by the
 * two routines alone. Besides Init, Enable must be set, or Collect throws its batches away.
 */
#include "spare/YmLogReport.h"

#include "engine/core/Log.h"
#include "engine/files/Web.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmDeviceUtil.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "spare/YmJsonHelper.h"

// A second call finds the same node and component, so it changes the settings instead of adding
// another reporter.
YmLogReport& YmLogReport::Init(std::string key, std::string tag, int versionCode, int buildSoVersionCode, bool debugMode) {
    Node* node = Scene::Find("YmLogReport");
    if (!node) {
        node = Node::New("YmLogReport");
        node->SetKept(true);
    }
    auto& report = *node->GetOrAdd<YmLogReport>();
    report.m_Key = std::move(key);
    report.m_Tag = std::move(tag);
    report.m_VersionCode = versionCode;
    report.m_SoVersionCode = buildSoVersionCode;
    report.m_DebugMode = debugMode;
    report.m_Start = true;
    Log::Info("server log system initialised, APPKEY:{}{}", report.m_Key, debugMode ? "[调试模式]" : "");
    return report;
}

void YmLogReport::OnEnable() {
    // OnEnable can run more than once; a second listener would record every line twice.
    if (!m_Listener)
        m_Listener = Log::Listen([this](Log::Level level, std::string_view text) {
            if (level == Log::Level::Info && !m_DebugMode) return;
            LogType type = level == Log::Level::Error ? LogType::Error : level == Log::Level::Warning ? LogType::Warning : LogType::Log;
            std::lock_guard lock(m_Mutex);
            // The time is taken when the line is logged, not when it is sent. The stack trace
            // stays empty.
            m_LogList.push_back({std::string(text), "", int(type), Time::ClockUtc().Text("yyyy/MM/dd HH:mm:ss.fff")});
        });
    StartRoutine(Collect());
    StartRoutine(Upload());
}

// The listener holds `this`, so it must be gone before the component is.
void YmLogReport::OnDestroy() { Log::Unlisten(m_Listener); }

// Packs what was logged, oldest first, 100 at a time.
Task<> YmLogReport::Collect() {
    while (true) {
        // Waits at the top, so that `continue` can't spin without a pause. With 100 lines each 5
        // s, about 20 lines a second get through, or 500 in debug mode; more than that piles up in
        // m_LogList.
        co_await Seconds(m_DebugMode ? 0.2f : 5.f);
        // The listener goes on meanwhile, so lines logged after Stop wait in the list.
        if (!m_Start) continue;
        std::vector<LogData> batch;
        {
            // The block frees the lock before the JSON is written, so logging threads wait only
            // for the copying.
            std::lock_guard lock(m_Mutex);
            auto end = m_LogList.begin() + std::min<std::ptrdiff_t>(100, m_LogList.size());
            batch.assign(m_LogList.begin(), end);
            m_LogList.erase(m_LogList.begin(), end);
        }
        // Tested after the lines are taken out, so the list doesn't grow while Enable is false.
        if (Enable && !batch.empty()) m_MessageQueue.push_back(YmJsonHelper::ToJson(batch));
    }
}

// A batch that fails is lost, and the next one waits for a minute. One that says the same as the last isn't sent.
Task<> YmLogReport::Upload() {
    while (true) {
        co_await Seconds(0.5f);
        if (!Enable || m_MessageQueue.empty()) continue;
        std::string batch = std::move(m_MessageQueue.front());
        m_MessageQueue.pop_front();
        if (batch == m_LastLogJsonData) continue;
        // Kept before the text is moved into Post, so a batch that fails counts as the last one
        // too.
        m_LastLogJsonData = batch;
        // Collect keeps filling the queue during the pause.
        if (!co_await Post(std::move(batch))) co_await Seconds(60);
    }
}

Task<bool> YmLogReport::Post(std::string batch) {
    std::string url = Web::Host(m_DebugMode ? "log-test" : "log") + "/log/add";
    Web::Pairs form = {{"k", m_Key},
                       {"t", m_Tag},
                       {"d", YmDeviceUtil::GetDeviceTypeAndId()},
                       {"p", std::string(YmGameConfigManager::PackageId)},
                       {"v", YmGameConfigManager::Instance().m_YmCGameCFG.version},
                       {"vc", std::to_string(m_VersionCode)},
                       {"so", std::to_string(m_SoVersionCode)}};
    if (m_DebugMode) form.emplace_back("ex", R"({ "DebugMode" : "true" })");
    form.emplace_back("da", std::move(batch));
    Web::Pairs headers = {
        {"User-Agent", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/122.0.0.0 Safari/537.36"}};
    WebAnswer answer = co_await Web::PostForm(url, std::move(form), std::move(headers), 0);
    if (!answer) YmDebug::LogWarning("日志上报失败:[{}]{}\n{}", url, answer.error, answer.text);
    co_return bool(answer);
}
