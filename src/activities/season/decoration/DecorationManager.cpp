#include "activities/season/decoration/DecorationManager.h"

#include "activities/season/SeasonTheme.h"
#include "config/game/TableRows.h"

namespace {

#define RECORD_ITEMS(X) X(选中的装饰品id, 200001) X(是否已经清理过, 200002)
NAMED_ENUM(Enum_DecoRecordItem_data, RECORD_ITEMS)
constexpr auto Chosen = Enum_DecoRecordItem_data::选中的装饰品id, Cleaned = Enum_DecoRecordItem_data::是否已经清理过;

std::string Key(std::string_view theme, int spot, Enum_DecoRecordItem_data what) {
    return fmt::format("{}_{}_{}", theme, spot, NameOf(what));
}

template <class Test>
const DecorationConfig* FirstRow(Test test) {
    const auto rows = DecorationManager::DecorationConfigs();
    const auto found = std::ranges::find_if(rows, test);
    return found == rows.end() ? nullptr : &*found;
}

} // namespace

// ---------------------------------------------------------------- the table

std::span<const DecorationConfig> DecorationManager::DecorationConfigs() { return TableRows<DecorationConfig>("DecorationConfig"); }

bool DecorationManager::ActivitySceneCanBeDecorated(std::string_view activityName) {
    return FirstRow([&](auto& row) { return row.activityName == activityName; });
}

int DecorationManager::GetDecorationTypeIDByName(std::string_view typeName, std::string_view activityName) {
    const auto* found = FirstRow([&](auto& row) { return row.decorateType == typeName && row.activityName == activityName; });
    return found && !typeName.empty() ? found->decorateTypeID : 0;
}

const DecorationConfig* DecorationManager::GetDecorationConfigById(int decorationID) {
    return FirstRow([&](auto& row) { return decorationID && row.id == decorationID; });
}

std::string DecorationManager::TemplateKey(std::string_view activityName, std::string_view typeName, int decorationID) {
    return SeasonTheme::Key(activityName, fmt::format("decoration/{}/{}", typeName, decorationID));
}

// ---------------------------------------------------------------- the records

DecoData DecorationManager::GetDecorationRecord(std::string_view activityName, int decorationTypeID) const {
    const auto* chosen = GetDecorationConfigById(Records().ReadInt(Key(activityName, decorationTypeID, Chosen)));
    if (chosen && chosen->decorateTypeID == decorationTypeID && !chosen->IsDefault()) return {true, chosen->id};
    return {.cleaned = !HasDefaultDecoration(decorationTypeID) || Records().ReadBool(Key(activityName, decorationTypeID, Cleaned))};
}

bool DecorationManager::IsDone(std::string_view activityName, const DecorationConfig& fix) const {
    const DecoData record = GetDecorationRecord(activityName, fix.decorateTypeID);
    return fix.IsDefault() ? record.cleaned : record.decorationID != 0;
}

DecorationManager::Fixes DecorationManager::GetCurrentAvailableDecorations(std::string_view activityName) const {
    Fixes offered;
    for (const DecorationConfig& row : DecorationConfigs()) {
        if (row.activityName != activityName || IsDone(activityName, row)) continue;
        if (const auto* before = GetDecorationConfigById(row.ref_decorationId); before && !IsDone(before->activityName, *before)) continue;
        if (row.IsDefault() || GetDecorationRecord(activityName, row.decorateTypeID).cleaned) offered.push_back(&row);
    }
    std::ranges::stable_sort(offered, {}, &DecorationConfig::priority);
    offered.resize(std::min(offered.size(), MostOffered));
    return offered;
}

bool DecorationManager::CanShowMapRoleItem(std::string_view activityName, std::string_view roleName) const {
    const auto* brings = FirstRow([&](auto& row) { return row.ref_role.find(roleName) != std::string::npos; });
    return !brings || IsDone(activityName, *brings);
}

void DecorationManager::CleanDecoration(std::string_view activityName, int decorationTypeID) {
    GetDataBase()->WriteBool(Key(activityName, decorationTypeID, Cleaned), true);
}

void DecorationManager::UpdateDecorationRecord(std::string_view activityName, int decorationTypeID, int decorationID) {
    GetDataBase()->WriteInt(Key(activityName, decorationTypeID, Chosen), decorationID);
    CleanDecoration(activityName, decorationTypeID);
}

// Key by key, so that it can be part of a larger write.
void DecorationManager::ClearDecorationData(std::string_view activityName) {
    for (const SeasonTheme& theme : SeasonThemes)
        if (activityName.empty() || theme.name == activityName) GetDataBase()->DeleteAll(fmt::format("{}_", theme.name));
}
