#include "activities/foodtruck/DiningCarDataManager.h"

#include "economy/services/TreasureHunts.h"
#include "userdata/player/MainSave.h"

constexpr std::string_view KEY_DINING_CAR_USER_LEVEL = "KEY_DINING_CAR_USER_LEVEL";
constexpr std::string_view KEY_DINING_CAR_POPUP_DISPLAYED = "KEY_DINING_CAR_POPUP_DISPLAYED";
constexpr std::string_view KEY_DININGCAR_PROGRESS_RESET_FLAG_KEY = "KEY_DININGCAR_PROGRESS_RESET_FLAG_KEY";
constexpr std::string_view DINING_CAR_LAST_LEVEL = "DINING_CAR_LAST_LEVEL"; // of older saves

int DiningCarDataManager::GetCurrentUserLevel() const { return std::clamp(MainSave().ReadInt(KEY_DINING_CAR_USER_LEVEL), 0, Levels); }
void DiningCarDataManager::IncreaseCurrentUserLevel() { MainSave().WriteInt(KEY_DINING_CAR_USER_LEVEL, GetCurrentUserLevel() + 1); }
void DiningCarDataManager::ResetUserLevel() { MainSave().Delete(KEY_DINING_CAR_USER_LEVEL); }

void DiningCarDataManager::ResetData() {
    MainSave().Delete(DINING_CAR_LAST_LEVEL);
    MainSave().Delete(DiningCarActivityGuideKey);
    ResetUserLevel();
    SetDiningCarPopupDisplayed(false);
}

void DiningCarDataManager::OnDiningCarActivityDataChanged() const {
    if (OnDataChangedCallback) OnDataChangedCallback();
}

Reward DiningCarDataManager::GetRewardData() const {
    using Item = Reward::Item;
    const bool hunt = TreasureHunts::Runs();
    return {.diamonds = hunt ? 5 : 10,
            .passScore = 80,
            .items = {{Reward::UnlimitedLives, 30}, {hunt ? Item::夺宝金券 : Item::立即烹饪, 1}, {Item::小蛋糕, 1}}};
}

bool DiningCarDataManager::NeedResetDiningCarProgress() const { return MainSave().ReadBool(KEY_DININGCAR_PROGRESS_RESET_FLAG_KEY); }
void DiningCarDataManager::SetDiningCarProgressResetFlag(bool flag) { MainSave().WriteBool(KEY_DININGCAR_PROGRESS_RESET_FLAG_KEY, flag); }
bool DiningCarDataManager::DiningCarPopupDisplayed() const { return MainSave().ReadBool(KEY_DINING_CAR_POPUP_DISPLAYED); }
void DiningCarDataManager::SetDiningCarPopupDisplayed(bool displayed) { MainSave().WriteBool(KEY_DINING_CAR_POPUP_DISPLAYED, displayed); }
