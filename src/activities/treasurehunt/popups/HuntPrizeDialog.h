#pragma once
#include "engine/draw/Afterimage.h"
#include "ui/dialogs/BareDialog.h"

// A screen of the payout. It shows what is saved already, and now and then waits for a tap anywhere, or the back key.
class HuntPrizeDialog : public BareDialog {
public:
    bool OnEscapePressed() override {
        OnGetButtonClicked();
        return true;
    }

protected:
    Child<Node> _rewardContainer{this, "Bg/cells"}, m_CellPattern{this, "Bg/cell"};

    Task<bool> WaitForGet() { // false: the dialog is gone
        _getButton->SetActive(_bCloseAble = true);
        co_await Until([this] { return !Alive() || !_bCloseAble; });
        Afterimage::SetActive(*_getButton, false);
        co_return Alive();
    }

private:
    bool _bCloseAble = false;
    Child<Node> _getButton{this, "btn_get"};
    Tap m_OnGet{this, "btn_get", &HuntPrizeDialog::OnGetButtonClicked};

    void OnGetButtonClicked() { _bCloseAble = false; }
};
