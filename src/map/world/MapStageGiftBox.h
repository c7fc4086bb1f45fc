#pragma once
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Animator.h"
#include "engine/text/TextRenderer.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

struct MapStage;

// The box that the keys of the present stage fill. It stands where the next stage will begin.
class MapStageGiftBox final : public Component, public Bound {
    COMPONENT(MapStageGiftBox)
public:
    using Unlock = std::function<void(MapStage&)>;

    MapStage* StageConfig() const { return _stageConfig; }
    void SetData(MapStage& stage, int currentStageObtainedCount, Unlock unlockCallback);
    void UpdateView();
    void OnItemTouched();
    void SimulatedTouch() { OnItemTouched(); }

    Node& GetKeyTranform() const { return *_keyTransform; }
    YmRewardGift& Gift() const { return *_icon; }
    Picture* GetGiftBoxSprite() const { return _icon->GetGiftBoxSprite(); }

    void Awake() override;

private:
    static constexpr AnimatorId ID_ANI_SHAKE = "Shake";

    MapStage* _stageConfig = nullptr;
    int _currentStageObtainedCount = 0;
    Unlock _unlockAction;

    Child<MapTouchAbleGameObject> _touchNode{this, ""};
    Child<Animator> _iconAnimator{this, "icon"};
    Child<YmRewardGift> _icon{this, "icon"};
    Child<TextRenderer> _text{this, "number"};
    Child<Node> _handAnimationNode{this, "hand"}, _keyTransform{this, "key_bg/key"};

    bool IsFull() const;
};
