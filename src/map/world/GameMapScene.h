#pragma once
#include "economy/services/PlayNext.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/Turn.h"
#include "ui/touch/YmInputController.h"

#include <map>

class MapKitchenItem;
class MapKitchenUnlockPosition;
class MapLevelItem;
class MapNewWorld;
class MapStageGiftBox;
class Template;
struct MapKitchen;
struct MapLevel;
struct MapStage;
struct MapWorld;

// Marks the button that opens the page of the worlds; a lesson points at it.
class ButtonToChoosePage final : public Component {
    COMPONENT(ButtonToChoosePage)
};

// Shows one world and keeps its nodes in step with the player's progress. Its tasks always end, whatever picture is
// missing. Await them in a routine of a component of the map's scene, so that they stop when that scene goes.
class GameMapScene final : public Component, public Bound, public YmEscapeListener, public PlayNext {
    COMPONENT(GameMapScene)
public:
    static GameMapScene* Instance();      // none while no map is on the screen
    MapWorld* CurrentWorldConfig() const; // none until one is built
    bool Shows(int worldId) const;        // its nodes stand here
    MapNewWorld* NewWorldBtn() const;
    MapStageGiftBox* StageGiftBox() const;
    MapLevelItem* GetMapLevelItemByLv(int level) const;

    // ---- building and refreshing
    Task<bool> InitMapScene(int worldId); // false when it can't be loaded: what was shown stays
    void RefresMapScene(bool refreshStageBox);
    void PlayMusic();
    void UpdateWorld();
    void UpdateKitchen(const MapKitchen& kitchen);
    void UpdateStage(const MapStage& stage, bool needAnimation);
    void UpdateSpecialLevels();
    void UpdateKitchenItems();
    void UpdateStageGiftBox();
    static void GotoWorldWorld(int worldId); // behind the loading screen

    // ---- keys, boxes and new kitchens (GameMapScene_Unlocks.cpp)
    Task<> CheckKeyAnimation();                    // flies the key of the last win
    Task<> CheckKitchenUnlockAnimation(Turn turn); // opens the next kitchen, if that is due
    // Both give false when the caller shall not go on: a lesson has taken over, or the claim was refused.
    Task<bool> CheckFinalStageGift(); // claims the world's last box, if it is full
    Task<bool> ShowStageGiftBoxUnlockAnimation(MapStage& stage);
    void OnStageUnlocked(MapStage& stage);
    void AfterFinalStageGift(std::function<void()> then);

    // ---- where the camera goes: with animation it glides, else it jumps (GameMapScene_Locate.cpp)
    void AdjustCameraPosition(glm::vec2 position);
    void LocateToBlueLevel(bool needAnimation, bool openLevelPopup);
    void OpenBlueLevelPopup();
    void LocateToLatestPinkLevel();
    void LocateToStageGiftBox(bool needAnimation);
    void LocateToBlueLevelOrStageGiftBox(); // in the latest world
    void LocateToFlagLevel(bool needAnimation, bool openLevelPopup);
    void GoToNextLevel(std::string_view from) override;
    void OnProgressRewritten() override;

    // ---- lessons (GameMapScene_Guides.cpp)
    bool ExistUserGuide() { return DueGuide().has_value(); }
    Task<> ShowUserGuide();

    bool OnEscapePressed() override;
    void Describe(Fields& f) override;
    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;
    void Start() override { YmInputController::AddEscapeListener(*this); }
    void OnDestroy() override;

private:
    struct Guide {
        int step;
        Ref<Node> target;
        enum { InSight, FarOnMap } lies;
        std::function<void()> then;
    };

    Child<Node> _worldContent{this, "worldContent"};
    Ref<Node> m_Interface; // the map's buttons

    // ---- of the world's template; nodes by their numbers
    std::map<int, Ref<MapLevelItem>> _cacheLevelItems;
    std::map<int, Ref<MapKitchenItem>> _cacheKitchenItems;
    std::map<int, Ref<MapKitchenUnlockPosition>> _cacheKitchenPositions;
    Ref<Node> _lastStageGiftBoxPosition, _levelTipArrow;
    Ref<MapNewWorld> _newWorldBtn;
    Ref<MapStageGiftBox> _stageGiftBox;

    void Build(MapWorld& world, const Template& prefab);
    MapLevelItem* ItemOf(const MapLevel* level) const;
    MapLevelItem* ItemWithFlyingKey() const;
    void UpdateLevelTipArrow();
    void OnNewWorldBtnClicked();
    void OnEventsChanged(int eventId);

    MapKitchen* DueKitchen() const; // earned, and not opened yet
    Task<> OpenKitchen(MapKitchen& kitchen, Turn turn);
    Task<> ShowNewStage(const MapStage& stage, Turn turn);

    void Locate(const Node& node, bool needAnimation);
    bool LeaveForLatestWorld(void (GameMapScene::*arrived)(int));
    void LocateToBlueLevelAfterGotoWorld(int eventId);
    void LocateToFlagLevelAfterGotoWorld(int eventId);

    std::optional<Guide> DueGuide();
    std::optional<Guide> WorldButtonGuide();
    Task<> Teach(Guide guide);
};
