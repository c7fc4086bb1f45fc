#pragma once
#include "activities/season/decoration/DecorationConfig.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

#include <span>

// What has been done at one spot.
struct DecoData {
    bool cleaned = false;
    int decorationID = 0;
};

// The fixes of all themes, and which of them are done. It remembers nothing beside its file, so a restored one counts at once.
class DecorationManager final : public SaveStore, public YmSingleton<DecorationManager> {
public:
    using Fixes = std::vector<const DecorationConfig*>;
    static constexpr std::size_t MostOffered = 3;

    DecorationManager() : SaveStore("decoration_record_data.ndb") {}

    // ---- the table
    static std::span<const DecorationConfig> DecorationConfigs();
    static bool ActivitySceneCanBeDecorated(std::string_view activityName);
    static int GetDecorationTypeIDByName(std::string_view typeName, std::string_view activityName); // 0: there is no such spot
    static const DecorationConfig* GetDecorationConfigById(int decorationID);
    static bool HasDefaultDecoration(int decorationTypeID) { return GetDecorationConfigById(DecorationConfig::MessOf(decorationTypeID)); }
    static std::string TemplateKey(std::string_view activityName, std::string_view typeName, int decorationID);

    // ---- the records
    DecoData GetDecorationRecord(std::string_view activityName, int decorationTypeID) const;
    Fixes GetCurrentAvailableDecorations(std::string_view activityName) const; // by priority
    bool IsAllItemDecorated(std::string_view activityName) const { return GetCurrentAvailableDecorations(activityName).empty(); }
    bool CanShowMapRoleItem(std::string_view activityName, std::string_view roleName) const;

    void CleanDecoration(std::string_view activityName, int decorationTypeID);
    void UpdateDecorationRecord(std::string_view activityName, int decorationTypeID, int decorationID);
    void ClearDecorationData(std::string_view activityName = {}); // of one theme, or of all

private:
    static const YmKVDataBase& Records() { return *Instance().GetDataBase(); }
    bool IsDone(std::string_view activityName, const DecorationConfig& fix) const; // any decoration of its spot counts
};
