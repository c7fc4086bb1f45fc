/*
 * Shows the stored log as copied text lines and adds new ones as they are logged, until the panel
 * is gone.
 */
#include "app/developer/GM_LogPanel.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "foundation/scene/YmGameObject.h"

void GM_LogPanel::Describe(Fields& f) {
    f("error", &_error_LogTextPrefab), f("warning", &_warning_LogTextPrefab);
    f("info", &_info_LogTextPrefab), f("exception", &_exception_LogTextPrefab);
}

void GM_LogPanel::ShowLogs() {
    GMLogManager::Instance().LogAddedDelegate = WhileAlive(*this, [this](const LogData& data) { AddLogRecord(data); });
    LayoutLogs();
}

void GM_LogPanel::LayoutLogs() {
    YmGameObjectExtensions::RemoveChildren(*m_ScrollRect->m_Content);
    // Goes over a copy of the list, since a message logged while a line is made would grow the
    // original and invalidate the loop.
    for (const LogData& data : std::vector(GMLogManager::Instance().GetLogs())) AddLogRecord(data);
}

void GM_LogPanel::ClearLogs() {
    GMLogManager::Instance().ClearLog();
    LayoutLogs();
}

void GM_LogPanel::AddLogRecord(const LogData& data) {
    // In the order of LogData::Type; Assert, number 1, shares the line of Error. A new type needs
    // its entry here, or its messages are dropped below.
    const Ref<Node> byType[] = {_error_LogTextPrefab, _error_LogTextPrefab, _warning_LogTextPrefab, _info_LogTextPrefab,
                                _exception_LogTextPrefab};
    if (std::size_t(data.logType) >= std::size(byType)) return;
    Node* line = Copy(*byType[int(data.logType)], m_ScrollRect->m_Content.Get());
    line->SetActive(true);
    line->Get<Text>()->SetText(data.msg);
}
