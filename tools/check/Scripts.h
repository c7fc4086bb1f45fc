#pragma once
#include "check/Kitchen.h"

// Device scripts as the check reads them.

// The columns of a row that are of one kind: 'd' devices, 'f' foods, 'r' rows, 'l' looks.
struct ScriptColumn {
    int number, value; // p1 is 1
};
std::vector<ScriptColumn> ColumnsOf(const CF9& row, char kind);

std::vector<int> NextRows(const CF9& row);                            // the ids at which it may go on
std::vector<const CF9*> RowsOf(const Kitchen& k, const CF9& trigger); // all that it can reach, in the table's order
std::string InWords(const Kitchen& k, const CF9& row);

inline bool IsTrigger(const CF9& row) { return int(row.op_enum) < 100; }
inline bool IsCondition(const CF9& row) { return int(row.op_enum) / 100 == 1; }
inline bool IsDeclaration(const CF9& row) { return int(row.op_enum) > 9000; }
bool HasBehaviour(const CF9& row);
