#include "map/world/MapStageGiftBox.h"

#include "config/game/CD2_1_Guide.h"
#include "foundation/core/YmDebug.h"
#include "map/world/StageGiftBoxDialog.h"
#include "userdata/map/MapStage.h"
#include "userdata/player/GUserGuideData.h"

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
    const bool lessonPoints = _stageConfig->WorldId == 1 && _stageConfig->id == 1 &&
                              !GUserGuideData::Instance().HasGuideComplete(int(Enum_CD2_1_Guide_gt::_120_引导点击宝箱));
    _handAnimationNode->SetActive(IsFull() && !lessonPoints);
}

void MapStageGiftBox::OnItemTouched() {
    if (!_stageConfig || !_stageConfig->IsUnlocked() || _stageConfig->IsAwardObtained()) return;
    YmDebug::Log("MapLevelItem touched------>stage id :{}", _stageConfig->id);
    if (IsFull()) _unlockAction(*_stageConfig);
    else StageGiftBoxDialog::Show(_currentStageObtainedCount, _stageConfig->key_count);
}
