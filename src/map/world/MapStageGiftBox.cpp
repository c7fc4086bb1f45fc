#include "map/world/MapStageGiftBox.h"

#include "engine/text/Text.h"
#include "foundation/core/YmDebug.h"
#include "map/world/GameMapScene.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapStage.h"

namespace {

// Tells how many keys a gift box still needs, and leads to the next level.
class StageGiftBoxDialog final : public YmUIDialog {
    DIALOG(StageGiftBoxDialog, "Assets/Kitchen/UI_Pub/Prefab/stage_lock_popup.prefab")
public:
    static void Show(int currentKeyCount, int targetKeyCount) {
        YmUIDialogManager::ShowDialog<StageGiftBoxDialog>([=](StageGiftBoxDialog& dialog) {
            dialog._iCurrenntCount = currentKeyCount;
            dialog._iTargetCount = targetKeyCount;
        }).Forget();
    }

    void OnShow() override {
        YmUIDialog::OnShow();
        BalanceBar::ShowNothing();
        _keyText->SetText(fmt::format("<color=red>{}</color>/{}", _iCurrenntCount, _iTargetCount));
    }

private:
    int _iCurrenntCount = 0, _iTargetCount = 0;
    Child<Text> _keyText{this, "Bg/btn_gather/txt_number"};
    Tap m_OnGather{this, "Bg/btn_gather", &StageGiftBoxDialog::OnGather};
    Tap m_OnClose{this, "Bg/btn_close", &StageGiftBoxDialog::OnCloseBtnClicked};

    void OnGather() {
        OnClose([] {
            if (auto* map = GameMapScene::Instance()) map->LocateToBlueLevel(true, true);
        });
    }
};

} // namespace

void MapStageGiftBox::Awake() {
    Bind(*GetNode());
    _touchNode->m_TouchedCallback = [this] { OnItemTouched(); };
}

void MapStageGiftBox::SetData(MapStage& stage, int currentStageObtainedCount, Unlock unlockCallback) {
    GetNode()->SetActive(true);
    _stageConfig = &stage;
    _currentStageObtainedCount = currentStageObtainedCount;
    _unlockAction = std::move(unlockCallback);
    UpdateView();
}

bool MapStageGiftBox::IsFull() const { return _currentStageObtainedCount >= _stageConfig->key_count; }

void MapStageGiftBox::UpdateView() {
    if (!_stageConfig) return;
    _text->m_Text = fmt::format("{}/{}", _currentStageObtainedCount, _stageConfig->key_count);
    _iconAnimator->SetBool(ID_ANI_SHAKE, IsFull());
    const bool first = _stageConfig->WorldId == 1 && _stageConfig->id == 1; // a lesson points at that one
    _handAnimationNode->SetActive(IsFull() && !first);
}

void MapStageGiftBox::OnItemTouched() {
    if (!_stageConfig || !_stageConfig->IsUnlocked() || _stageConfig->IsAwardObtained()) return;
    YmDebug::Log("MapLevelItem touched------>stage id :{}", _stageConfig->id);
    if (IsFull()) _unlockAction(*_stageConfig);
    else StageGiftBoxDialog::Show(_currentStageObtainedCount, _stageConfig->key_count);
}
