/*
 * Keeps a sentence for each script operation and reads the facts about a row out of it: which
 * parameters are devices, foods or looks, which rows may follow, and how the row sounds in words.
 * ColumnsOf scans the sentence for braces, NextRows adds the way on through oa, and RowsOf follows
 * NextRows until nothing new turns up. InWords walks the same sentence to print it. A changed
 * sentence therefore changes what the checks test, not only what they say.
 */
#include "check/Scripts.h"

namespace {

// In braces a column's kind and number: d a device, f a food, r a row, l a food's look, n a number.
// What stands in square brackets is left out when its column is 0.
const std::map<int, std::string_view> meanings = {
    {1, "by itself, on each slot of {d1}[ at level {n2}]"},
    {2, "a tap on {d1}[ at level {n2}]"},

    {100, "if the slot is idle: {r1}, else {r2}"},
    {101, "if the slot is done: {r1}, else {r2}"},
    {102, "if a slot of {d1} is idle: {r2}, else {r3}"},
    {106, "if {d1} has room: {r2}, else {r3}"},
    {107, "if {d1} has room for {f2}: {r3}, else {r4}"},
    {108, "if {d1} has room for {f2}, counting what flies: {r3}, else {r4}"},
    {120, "if {d1} has level {n2}: {r3}, else {r4}"},
    {121, "if {f1} has level {n2}: {r3}, else {r4}"},
    {130, "if the slot holds {f1}: {r2}, else {r3}"},
    {131, "if {d1} holds {f2}: {r3}, else {r4}"},
    {132, "if the slot holds {n2} of {f1}: {r3}, else {r4}"},
    {140, "if a slot of this device holds {f1}, on that slot: {r2}, else {r3}"},
    {150, "if the slot's food has all that is offered of[ {f1}][, {f2}][, {f3}][, {f4}][, {f5}][, {f6}][, {f7}]: {r8}, else {r9}"},
    {161, "if mark {n1} of the slot's food is {n2}: {r3}, else {r4}"},

    {501, "the slot cooks[ {f1}] for {n2} ms"},
    {502, "a free slot of {d1} cooks {f2} for {n3} ms[, into {f4}]"},
    {503, "the slot's food goes, or one of its stack"},
    {504, "one goes from each slot of {d1}"},
    {505, "{d1} is emptied"},
    {506, "the {n3} oldest of {f2} go from {d1}"},
    {507, "the slot's food becomes {n2} of {f1}"},
    {508, "the first slot of {d1} holds {n3} of {f2}"},
    {509, "{d1} gets {n3} of {f2}"},
    {510, "on {d1} each {f2} becomes {n4} of {f3}"},
    {511, "on {d1} the last food[ that is {f2}] gets {n4} as mark {n3}"},
    {512, "on {d1} one {f2} becomes {n4} of {f3}[; first {r5}][; without one, first {r6}]"},
    {520, "the slot's stack loses {n1}"},
    {521, "the last {n2} stacks of {d1} lose {n2} each"},
    {522, "the first {n2} stacks of {d1} lose {n2} each"},
    {523, "the first {n3} stacks of {f2} on {d1} lose {n3} each"},
    {550, "on {d1}[ {f2} joins a food][, an empty slot gets {f3}]; failing that, the end"},
    {551, "on {d1}[ {f2} joins a food or plate][, an empty slot gets {f3}][; then {r4}]; failing that, {r5}"},
    {552, "on {d1} one {f2} cooks as {f3} for {n4} ms[, into {f5}][; first {r6}]; without one, {r7}"},
    {553, "on {d1} up to {n6} of {f2} cook as {f3} for {n4} ms[, into {f5}][; first {r7}]; without one, {r8}"},
    {561, "the first slot of {d1} cooks {f2} for {n3} ms[, into {f4}], whatever it held"},
    {562, "the slot cooks {f1} for {n2} ms[, into {f3}], whatever it held"},
    {571, "{d1} throws {f2} to {d4} in {n5} ms, looking like {l3}"},
    {572, "{d1} looks busy for {n2} ms"},
    {591, "all slots of {d1} are ready"},
    {592, "the slot is ready"},
    {595, "a hand points at {d1}"},

    {9001, "{d1} is scripted"},
    {9002, "{d1} answers as a whole"},
    {9003, "{d1} makes {f2}"},
    {9004, "{d1} passes taps on to {d2}"},
    {9005, "{d2} presses along with {d1}"},
    {9006, "all devices are scripted"},
    {9012, "{f1} stacks as high as the level of {f2}"},
    {9013, "{f1} stacks as high as the level of {d2}"},
    {9014, "{f1} stacks to {n4} from level {n3} of {f2}"},
    {9015, "{f1} stacks to {n4} from level {n3} of {d2}"},
    {9021, "the look of {f1} follows {d2}"},
    {9022, "{f1} may look like {f3}[ at level {n4}]"},
    {9023, "{d1} has its look {n4} while {f2} has level {n3}"},
    {9024, "the look of {f1} follows {f2}"},
    {9031, "{f1} is drawn as some parts of {l2}"},
    {9041, "{f1} takes in any order[ {f2}][, {f3}][, {f4}][, {f5}][, {f6}][, {f7}][, {f8}][, {f9}]"},
    {9051, "nothing joins {f1} by itself"},
    {9061, "{f1} is served as {f2}"},
    {9071, "{f1} costs the sum of[ {f2}][, {f3}][, {f4}][, {f5}][, {f6}][, {f7}][, {f8}][, {f9}]"},
    {9072, "{f1} is offered with[ {d2}][, {d3}][, {d4}][, {d5}][, {d6}]"},
};

// An unknown operation gets a sentence without braces, so it has no columns and names no rows, and
// the lookup with at() can't throw.
std::string_view Meaning(const CF9& row) { return HasBehaviour(row) ? meanings.at(int(row.op_enum)) : "nothing"; }

// Of the braces that open at `at`.
ScriptColumn Column(const CF9& row, std::string_view words, size_t at) {
    const int number = words[at + 2] - '0';
    return {number, number == 1 ? row.p1 : row.P2to9()[number - 2]};
}

// A reference of 1 means the row with the next id, anything else is an id itself. In row 40, 1
// gives 41 and 55 gives 55.
int RowId(const CF9& row, int reference) { return reference == 1 ? row.id + 1 : reference; }
std::string RowName(const CF9& row, int reference) { return reference > 0 ? fmt::format("row {}", RowId(row, reference)) : "the end"; }
// Conditions choose their way through their own row columns and declarations aren't run, so oa
// counts for neither.
bool GoesOn(const CF9& row) { return row.oa > 0 && !IsCondition(row) && !IsDeclaration(row); }

} // namespace

bool HasBehaviour(const CF9& row) { return meanings.contains(int(row.op_enum)); }

// Walks the operation's sentence and returns the columns of the wanted kind in the order in which
// the sentence names them, which need not be the order of their numbers.
std::vector<ScriptColumn> ColumnsOf(const CF9& row, char kind) {
    std::vector<ScriptColumn> columns;
    const std::string_view words = Meaning(row);
    bool optional = false;
    for (size_t at = 0; at < words.size(); ++at) {
        // Any bracket sets the flag, true for an opening and false for a closing one. That is
        // enough as long as brackets in the sentences aren't nested.
        if (words[at] == '[' || words[at] == ']') optional = words[at] == '[';
        if (words[at] != '{' || words[at + 1] != kind) continue;
        // An empty column is dropped if it is optional, and kept if the sentence can't do without
        // it, so that NamesExist reports it. Rows are dropped in both cases, because 0 there means
        // the end. For a 552 with p2 = 0 and p5 = 0, asking for foods returns p2 but not p5.
        if (ScriptColumn column = Column(row, words, at); column.value > 0 || (!optional && kind != 'r')) columns.push_back(column);
    }
    return columns;
}

// The row columns come first and oa last; RunsEnd relies on that when it takes the back for the
// way after a branch. A 552 in row 10 with p6 = 12, p7 = 0 and oa = 1 gives 12, 11. The ids aren't
// checked, so one may have no row.
std::vector<int> NextRows(const CF9& row) {
    std::vector<int> ids;
    for (auto column : ColumnsOf(row, 'r')) ids.push_back(RowId(row, column.value));
    if (GoesOn(row)) ids.push_back(RowId(row, row.oa));
    return ids;
}

// A breadth-first walk in which the vector is both the result and the queue. Ids without a row are
// passed over.
std::vector<const CF9*> RowsOf(const Kitchen& k, const CF9& trigger) {
    std::vector<const CF9*> rows = {&trigger};
    // Goes by index because the loop appends to the vector, which may move its elements and would
    // invalidate iterators. Rows already in it aren't added again, so a script that loops still
    // comes to an end.
    for (size_t i = 0; i < rows.size(); ++i)
        for (int id : NextRows(*rows[i]))
            if (const CF9* next = k.config.m_VisualConfig->GetConfigById(id); next && std::ranges::find(rows, next) == rows.end())
                rows.push_back(next);
    // Compares addresses, not ids. That is the table's order because the rows lie one after the
    // other in the table's own array.
    std::ranges::sort(rows);
    return rows;
}

// Copies the sentence and puts names and numbers in place of the braces.
std::string InWords(const Kitchen& k, const CF9& row) {
    const std::string_view words = Meaning(row);
    std::string text;
    for (size_t at = 0; at < words.size(); ++at) {
        // The first column inside the brackets decides about the whole part. For a trigger 1 with
        // p2 = 0, "[ at level {n2}]" is skipped up to its closing bracket, and the loop's own step
        // then passes that.
        if (words[at] == '[' && Column(row, words, words.find('{', at)).value < 1) {
            at = words.find(']', at);
        } else if (words[at] == '{') {
            const int value = Column(row, words, at).value;
            const char kind = words[at + 1];
            // Numbers are printed as they are and rows through RowName, where 0 reads as "the
            // end". Devices, foods and looks all go through the kitchen's names.
            text += kind == 'n' ? std::to_string(value) : kind == 'r' ? RowName(row, value) : fmt::format("\"{}\"", k.Name(value));
            at = words.find('}', at);
        } else if (words[at] != '[' && words[at] != ']') {
            text += words[at];
        }
    }
    return GoesOn(row) ? fmt::format("{}; on to {}", text, RowName(row, row.oa)) : text;
}
