#pragma once
#include "app/developer/GMLogManager.h"
#include "engine/layout/ScrollView.h"
#include "ui/dialogs/Bound.h"

// The log on the screen: a line for each message, in the colour of its kind.
class GM_LogPanel final : public Component, public Bound {
    COMPONENT(GM_LogPanel)
public:
    void ShowLogs(); // those so far, and all that follow
    void LayoutLogs();
    void ClearLogs();
    void AddLogRecord(const LogData& data);

    void Describe(Fields& f) override;
    void Awake() override { Bind(*GetNode()); }

private:
    Ref<Node> _error_LogTextPrefab, _warning_LogTextPrefab, _info_LogTextPrefab, _exception_LogTextPrefab;
    Child<ScrollView> m_ScrollRect{this, "ScrollView"};
    Tap _clearButton{this, "clear", &GM_LogPanel::ClearLogs};
};
