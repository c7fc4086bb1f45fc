#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"

// A dialog about a place that opens for keys. While some are missing, its button shows them and leads to the next level.
class KeysDialog : public BareDialog {
protected:
    bool ShowKeys(int owned, int needed); // true, and no button, when they are enough

private:
    Child<Node> _btnCollect{this, "Bg/btn_collect"};
    Child<Text> _keyNumberText{this, "Bg/btn_collect/key_number"};
    Tap m_OnCollect{this, "Bg/btn_collect", &KeysDialog::OnCollectBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &KeysDialog::OnCloseBtnClicked};

    void OnCollectBtnClicked();
};
