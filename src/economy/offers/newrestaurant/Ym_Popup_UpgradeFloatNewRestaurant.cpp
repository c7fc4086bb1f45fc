#include "economy/calendar/PopupConstructor.h"
#include "economy/calendar/PopupManager.h"
#include "economy/offers/newrestaurant/NewRestaurantDataManager.h"
#include "engine/frame/Time.h"
#include "engine/text/Text.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/Bound.h"

namespace {

// The pack's entry beside the upgrade popup.
class Ym_Popup_UpgradeFloatNewRestaurant final : public Component, public Bound {
    COMPONENT(Ym_Popup_UpgradeFloatNewRestaurant)
    static constexpr float WhileShown = 0.2f, WhileHidden = 1; // seconds between two looks

    float m_TimeUpdateTick = 0;
    Child<Node> m_Button{this, "Btn"};
    Child<Text> m_CountDown{this, "Btn/time"};
    Tap m_OnTap{this, "Btn", &Ym_Popup_UpgradeFloatNewRestaurant::Open};

    static PopupDataConfig* Row() { return PopupManager::Instance().GetPopupDataConfigById(NewRestaurantDataManager::PopupRow); }

public:
    void Awake() override { Bind(*GetNode()); }
    void OnEnable() override { Refresh(); }
    void Update() override {
        if ((m_TimeUpdateTick -= Time::Delta()) <= 0) Refresh();
    }

private:
    void Refresh() {
        PopupDataConfig* row = Row();
        bool offered = row && row->IsAvailable() && !NewRestaurantDataManager::Instance().IsNewRestaurantPackPurchased();
        m_Button->SetActive(offered);
        if (offered) m_CountDown->SetText(YmTimeSystem::TimeSpanFormat(row->GetLeftCountDownTime()));
        m_TimeUpdateTick = offered ? WhileShown : WhileHidden;
    }

    void Open() { PopupConstructor::ShowPackPopup(*Row(), false).Forget(); }
};

} // namespace
