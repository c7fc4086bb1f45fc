#pragma once
#include "config/game/AddressableAssetManager.h"

#include <span>
#include <vector>

// The rows of one of the whole game's tables; none before it is loaded.
template <class Row>
std::span<Row> TableRows(const std::string& name) {
    Table<Row>* table = AddressableAssetManager::Instance().GetAssets<Row>(name);
    return table ? std::span<Row>(table->data) : std::span<Row>();
}

// Those that fit, in the table's order.
template <class Row, class Test>
std::vector<const Row*> TableRowsWhere(const std::string& name, Test fits) {
    std::vector<const Row*> rows;
    for (const Row& row : TableRows<Row>(name))
        if (fits(row)) rows.push_back(&row);
    return rows;
}

template <class Row>
std::vector<const Row*> TableRowsById(const std::string& name) {
    auto rows = TableRowsWhere<Row>(name, [](const Row&) { return true; });
    std::ranges::stable_sort(rows, {}, &Row::id);
    return rows;
}
