#include "activities/risingchef/NoviceAwardManager.h"

#include "config/game/TableRows.h"
#include "economy/calendar/PopupManager.h"
#include "userdata/player/MainSave.h"

using Manager = NoviceAwardManager;

static constexpr std::string_view LastDisplayAwardKey = "LastDisplayAwardKey", DisplayedKey = "KEY_NoviceAward_Displayed",
                                  ProgressKey = "Key_NoviceAward_Last_Progress", AwardObtainPrefix = "AwardObtainPrefix_";

static std::string ObtainedKey(const Manager::Row& row) { return fmt::format("{}{}", AwardObtainPrefix, row.id); }

std::vector<const Manager::Row*> Manager::GetAwardDatas() const { return TableRowsById<Row>("NoviceAwardConfig"); }

bool Manager::isAwardAvailable(const Row& row) {
    auto* map = Service<MapProgress>::Get();
    return map && map->GetLevelStarNum(row.worldID, row.kitchenID, row.levelId) >= row.starNum;
}

bool Manager::IsAwardObtained(const Row& row) { return MainSave().ReadBool(ObtainedKey(row)); }

void Manager::SetAwardObtained(const Row& row) {
    MainSave().WriteBool(ObtainedKey(row), true);
    PopupDataConfig* event = PopupManager::Instance().GetPopupDataConfigByResourceName("NoviceAward");
    if (event && IsAllAwardObtained()) event->SetActivityFinished();
}

bool Manager::IsAllAwardObtained() const {
    return std::ranges::all_of(GetAwardDatas(), [](auto* row) { return IsAwardObtained(*row); });
}

int Manager::GetNotObtainedAwardCount() const {
    return int(std::ranges::count_if(GetAwardDatas(), [](auto* row) { return IsOwed(*row); }));
}

int Manager::LastReachedId() const {
    int id = 0;
    for (const Row* row : GetAwardDatas()) {
        if (!isAwardAvailable(*row)) break;
        id = row->id;
    }
    return id;
}

bool Manager::ExsitNotDisplayAward() const { return MainSave().ReadInt(LastDisplayAwardKey) < LastReachedId(); }
void Manager::UpdateLastDisplayAward() { MainSave().WriteInt(LastDisplayAwardKey, LastReachedId()); }
bool Manager::IsNoviceAwardDisplayed() const { return MainSave().ReadBool(DisplayedKey); }
void Manager::SetNoviceAwardDisplayed(bool displayed) { MainSave().WriteBool(DisplayedKey, displayed); }
float Manager::LastProgress() const { return MainSave().ReadFloat(ProgressKey); }
void Manager::SetLastProgress(float percent) { MainSave().WriteFloat(ProgressKey, percent); }
