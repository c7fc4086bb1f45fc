#pragma once
#include "activities/season/decoration/DecorationManager.h"
#include "activities/season/decoration/FixNode.h"
#include "level/kitchen/Ym_FightLvMono.h"

class EventCameraController;

// A spot that can be cleaned and furnished, called like its rows' decorateType. It shows the template of its mess or of its
// decoration, and writes nothing. In the scene it has a sign, "fix_node"; the season's kitchen has the same spots without.
class KitchenDecorationItem final : public Component, public KitchenDecoration {
    COMPONENT(KitchenDecorationItem)
public:
    std::function<void(KitchenDecorationItem&, const DecorationConfig&)> OnFixEvent;

    int DecorationTypeID() const { return _decorationTypeID; }
    Task<> Init(std::string activityName); // as its record stands
    Task<> ShowDecoration() override;

    void UpdateFixNode(const DecorationManager::Fixes& fixDatas, int unseenStars); // the sign takes the first one of this spot
    void HideFixNode();
    const Node& Sign() const; // or the spot itself
    glm::vec2 GetFixNodePosition() const { return Sign().WorldPosition(); }

    // Each ends with its motion, or at once where there is none.
    Task<> ZoomToFit(EventCameraController& camera);
    Task<> Clean();
    Task<> ChangeDecoration(int decorationID);

private:
    std::string _activityName;
    int _decorationTypeID = 0, _decorationID = 0;
    Ref<Node> m_Instance;

    Task<> Place(int decorationID); // in place of what stands there
    void ClearDecorationItems();
    void ShowDefaultStatus();  // as before its change
    void ShowCompleteStatus(); // as after it
    Task<> PlayChange();
    Animator* GetAnimator() const;
};

// What whirls over a spot while it changes: a part of its template, with an "ani" of its own.
class KitchenCleanMaskItem final : public Component {
    COMPONENT(KitchenCleanMaskItem)
public:
    Task<> ShowCleanMaskAnimation();
};
