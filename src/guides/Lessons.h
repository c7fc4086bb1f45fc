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
    Task<> ShowNewFood(const CF1& food) override;
    bool CheckRunOut(Enum_CF2_1_m mode) override;
    bool CheckBurnt(Ym_Food& food) override;
    Task<> PointAtCustomer(Ym_Customer& customer) override;
    Task<> PointAtFood(Enum_CF2_1_lc cause, Ym_Food& food) override;

    // ---- on popups
    bool CheckLevelPopup(Ym_Popup_Level& popup) override;
    bool CheckCombo(Ym_Popup_Win& popup, Completion<bool> ended) override;
    bool IsContinueFree(int lesson) override;
    bool CheckOffer(int lesson, Ym_Popup_Offer& popup) override;
    void PointAtUpgrade(Node& button, std::function<void()> tap) override;
    void PointAtBooster(const CF2_1& row, Ym_Com_ItemProp& boosters) override;
    bool OnCheck(int step, int worldId, int kitchenId, int level, Ym_Popup_Upgrade& popup) override;

    // ---- anywhere else
    bool IsDue(int step) override;
    Task<bool> Show(int step, std::vector<Ref<Node>> targets) override;

private:
    using Opening = std::pair<Ref<Object>, LevelId>; // of a level's popup

    Opening m_LastOpening;
    Ref<Node> m_GivenUpIn; // the level in which a new dish's lesson has failed: its further rows are left out
};
