#pragma once
#include "ui/dialogs/YmUIDialog.h"

// A dialog beside which no balance is shown.
class BareDialog : public YmUIDialog {
public:
    void OnShow() override {
        YmUIDialog::OnShow();
        BalanceBar::ShowNothing();
    }
};
