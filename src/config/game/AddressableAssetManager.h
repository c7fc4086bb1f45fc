#pragma once
#include "engine/frame/Task.h"
#include "foundation/tables/Table.h"

#include <map>
#include <memory>

// The tables of the whole game, loaded once: a second load changes nothing. Managers ask for theirs by name:
//     const auto& avatars = AddressableAssetManager::Instance().GetAssets<AvatarConfig>("AvatarConfig")->data;
class AddressableAssetManager {
public:
    static AddressableAssetManager& Instance();
    static std::span<const std::string_view> Names(); // in the order in which they are loaded

    Task<> LoadConfigs();                    // a table that can't be loaded counts as empty
    Task<> LoadTables();                     // all of them, and the global parameters are indexed: as the game starts
    Task<> LoadAssetConfig(std::string key); // "Assets/Kitchen/CD/Assets/AvatarConfig.asset"
    bool TablesAreWhole();                   // none was missing, and there are parameters

    // Everybody who reads a table shares its rows. None when no table of that name was loaded.
    template <class Row>
    Table<Row>* GetAssets(const std::string& name) {
        auto found = m_CachedAssetsData.find(name);
        if (found == m_CachedAssetsData.end()) return nullptr;
        if (!found->second.table) { // read when its first reader says what a row is
            auto table = std::make_shared<Table<Row>>();
            table->LoadJsonFromString(found->second.json, name);
            found->second = {{}, table, &TypeOf<Row>()};
        }
        return found->second.row == &TypeOf<Row>() ? static_cast<Table<Row>*>(found->second.table.get()) : nullptr;
    }

private:
    struct Entry {
        std::string json;
        std::shared_ptr<void> table;
        const FieldType* row = nullptr;
    };
    std::map<std::string, Entry> m_CachedAssetsData;
    bool m_Indexed = false, m_Missing = false;
};
