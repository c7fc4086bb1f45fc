#pragma once
#include "foundation/tables/Table.h"

#include <map>

// Where the speaker stands.
#define CD2_2_SIDES(X) \
    X(自动, 0) /* automatic */ \
    X(左, 1)   /* left */ \
    X(右, 2)   /* right */
NAMED_ENUM(Enum_CD2_2_d, CD2_2_SIDES)

// The kind of a line.
#define CD2_2_LINES(X) \
    X(默认对话, 0)     /* dialogue */ \
    X(插图_插图ID1, 2) /* illustration, its id in p1 */
NAMED_ENUM(Enum_CD2_2_st, CD2_2_LINES)

// A line of a story that is told before a level. Rows that follow each other with the same id are one dialogue.
struct CD2_2 {
    int id = 0;
    std::string rid; // the speaker's name: a text id, or the name as it is
    int hid = 0;     // the speaker's picture
    std::string sid; // what is said, likewise
    Enum_CD2_2_d d_enum{};
    std::string sl; // world, kitchen and level: "1_1_10"
    Enum_CD2_2_st st_enum{};
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0;
    void Describe(Fields& f);

    int m_WorldId = 0, m_KitchenId = 0, m_Level = 0; // sl
    void Derive();

    class Helper;
};

class CD2_2::Helper : public Table<CD2_2> {
public:
    static Helper& DataInstance();
    const std::vector<const CD2_2*>* GetConfig(int world, int kitchen, int level) const; // none: nothing is told there
    void CacheData();

private:
    std::map<std::tuple<int, int, int>, std::vector<const CD2_2*>> m_Cfg;
};
