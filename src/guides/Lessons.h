#pragma once
#include "guides/steps/Ym_GuideFight.h"
#include "level/control/LevelFlow.h"
#include "map/upgrade/Ym_Popup_Upgrade.h"
#include "ui/ScreenLessons.h"

// Knows when which lesson is due. Levels, popups and the map ask it through their own interfaces.
class Lessons final : public LevelLessons, public UpgradeLessons, public ScreenLessons {
public:
    static void Install();                // until the game ends
    static std::vector<int> Remembered(); // the steps of which it asks whether they were seen

    // ---- in a level
    bool IsActive() override;
    bool CheckStart() override;
    void ShowNewFood(const CF1& food, OneShot<> done) override;
    bool CheckRunOut(Enum_CF2_1_m mode) override;
    bool CheckBurnt(Ym_Food& food) override;
    void PointAtCustomer(Ym_Customer& customer, OneShot<> done) override;
    void PointAtFood(Enum_CF2_1_lc cause, Ym_Food& food, OneShot<> done) override;

    // ---- on popups
    bool CheckLevelPopup(Ym_Popup_Level& popup) override;
    bool CheckCombo(Ym_Popup_Win& popup) override;
    bool IsContinueFree(int lesson) override;
    bool CheckOffer(int lesson, Ym_Popup_Offer& popup) override;
    void PointAtUpgrade(Node& button, std::function<void()> tap) override;
    void PointAtBooster(const CF2_1& row, Ym_Com_ItemProp& boosters) override;
    bool OnCheck(int step, int worldId, int kitchenId, int level, Ym_Popup_Upgrade& popup) override;

    // ---- anywhere else
    bool IsDue(int step) override;
    void Show(int step, std::vector<Ref<Node>> targets, Done complete) override;
    bool WasFollowed() override { return m_Followed; }

private:
    using Opening = std::pair<Ref<Object>, LevelId>; // of a level's popup

    Opening m_LastOpening;
    bool m_Followed = true;
    Ref<Node> m_GivenUpIn; // the level in which a new dish's lesson has failed: its further rows are left out
};
