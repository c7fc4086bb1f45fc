#pragma once
#include "engine/scene/Fields.h"

// Replaces a list of rows by those of {"data": [ … ]}. What can't be read is logged with file and row, and the list stays.
bool ReadRows(const FieldType& list, void* rows, std::string_view json, std::string_view file);

// One table: its rows in the order of their text. A row class lists its columns in `Describe`, and says there what a column
// points to: f("lid", &lid).To("text"). Where it has `Derive`, that reads lists and the like out of text columns, once.
// Rows stay in place for as long as the table isn't read again.
template <class Row>
class Table {
public:
    std::vector<Row> data;

    bool LoadJsonFromString(std::string_view json, std::string_view file = "a text") {
        std::vector<Row> rows;
        if (!ReadRows(TypeOf<std::vector<Row>>(), &rows, json, file)) return false;
        if constexpr (requires(Row row) { row.Derive(); })
            for (Row& row : rows) row.Derive();
        data = std::move(rows);
        return true;
    }
};

// What a map of pointers holds under a key, or nothing.
template <class Map>
typename Map::mapped_type FindRow(const Map& rows, const typename Map::key_type& key) {
    auto found = rows.find(key);
    return found == rows.end() ? nullptr : found->second;
}
