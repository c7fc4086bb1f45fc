#pragma once
#include "activities/scenes/map/EventCameraController.h"
#include "activities/scenes/map/SceneLevelItem.h"
#include "activities/scenes/SceneEvent.h"
#include "economy/rewards/CommonRewardTips.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "economy/services/PlayNext.h"

// The root of an event's scene: its levels, its gifts, the way back, and what happens each time the player arrives.
// Its template has a <scene-camera>, "Scene/Map" and a <scene-ui>. Each scene lists the steps of its own arrival.
class EventMapScene : public Component, public Bound, public YmEscapeListener, public PlayNext {
public:
    static Task<> Ready(Node& scene); // for its row of the scene loader

    void OpenLevelPopup(std::string fromlocation);
    void GoToNextLevel(std::string_view from) override;
    bool OnEscapePressed() override;
    void OnReturnClicked();

    void Awake() override;
    void LateUpdate() override;
    void OnDestroy() override;

protected:
    SceneEvent& m_Event;
    std::optional<Turn> m_Turn; // of the arrival: nobody leaves a gift behind
    bool m_AfterRules = false;  // which have just shown for the first time
    Child<EventCameraController> m_Camera{this, "camera"};
    std::vector<Ref<SceneLevelItem>> _levelItems;

    // `name` stands before "MapScene" and "LevelItem" where the log tells who has opened a level.
    EventMapScene(LevelType type, const char* name) : m_Event(*SceneEvent::Of(type)), m_Name(name) {}
    virtual Task<> Prepare() = 0;  // behind the loading screen; the camera knows its bounds
    virtual void UpdateView() = 0; // also when a new run begins before the player's eyes
    virtual Task<> Arrive() = 0;   // once that is gone. It stops when the player leaves; until its end the bar takes no touch
    virtual CurrencyType BarShows() const { return CurrencyType::ALL; }
    virtual std::string_view GiftsOf() const { return m_Event.Is.name; } // in the reasons of their bookings

    void ShowBar() const;
    void StopArrival();
    // The steps of the arrival, or later ones, which stop as it does.
    void Run(std::function<Task<>()> steps) { m_Arrival = StartRoutine(RunArrival(std::move(steps))); }

    // ---- steps
    Task<> CheckThewAnimation();                   // charges the lives that the last level has reserved
    Task<bool> ShowPopups(FloatPosition position); // and the rules, once. True: nothing stands any more, and the next may open
    Task<> LeadToLevel(FloatPosition position);    // those, and then its popup
    // Books now, then the box flies open. False: it couldn't be saved.
    Task<bool> OpenGift(Node& box, Reward reward, Booking::Marks marks, std::string title = {});
    Task<> Complete(); // its completion popup, and back to the map

    void ShowLevels(int current);
    SceneLevelItem* FindLevel(int level) const;        // none is logged
    void ShowGiftTips(Node& over, const Reward& gift); // stays there while the camera moves, until the next touch
    void RemoveTips() { m_TipView->RemoveTips(); }

private:
    const std::string m_Name;
    Routine m_Arrival;
    Subscription m_BarHold;
    Ref<Node> m_TippedGift;
    Child<CommonRewardTips> m_TipView{this, "UI/tips"};
    Child<Node> lvItemContainer{this, "Scene/Map/levelContainer", MayMiss}, gmNode{this, "UI/GM"};
    Tap m_OnReturn{this, "UI/content/btnReturn", &EventMapScene::OnReturnClicked};
    Tap m_OnTips{this, "UI/content/btnQ", &EventMapScene::OnTipsClicked};

    void CollectLevelItems();
    void OnLoadingRemoved(int eventId);
    Task<> RunArrival(std::function<Task<>()> steps);
    void EndArrival();
    Task<> OnTipsClicked();
};
