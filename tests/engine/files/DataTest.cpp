#include "engine/core/Format.h"
#include "engine/files/Json.h"

#include "ExpectError.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

#define FLAVOURS(X) X(甜, 1) X(Salty, 20)
NAMED_ENUM(Flavour, FLAVOURS)

struct Price {
    int coins = 0;
    float factor = 1;
    void Describe(Fields& f) { f("coins", &coins), f("factor", &factor); }
    bool operator==(const Price&) const = default;
};
struct Dish {
    std::int64_t id = 0;
    std::string name;
    Flavour flavour = Flavour::甜;
    std::vector<Price> prices;
    std::vector<std::pair<std::string, int>> stock;
    std::vector<int> parts;
    Colour colour;
    void Describe(Fields& f) {
        f("acitivtyId", &id), f("name", &name), f("flavour", &flavour), f("prices", &prices), f("stock", &stock), f("parts", &parts),
            f("colour", &colour);
    }
};

TEST(Data, RecordsKeepTheirOrderAndReadTextAsNumbers) {
    Dish dish;
    ASSERT_TRUE(ReadJsonText(dish, R"({"name": 7, "acitivtyId": "9007199254740993", "flavour": "salty", "parts": "[1,2]",
        "prices": [{"coins": "12", "factor": 0.1}], "stock": {"b": 2, "a": 1}, "colour": "#ff000080", "unknown": {}})",
                             "dish"));
    EXPECT_EQ(dish.id, 9007199254740993);
    EXPECT_EQ(dish.flavour, Flavour::Salty);
    EXPECT_EQ(
        WriteJsonText(dish),
        R"({"acitivtyId":9007199254740993,"name":"7","flavour":20,"prices":[{"coins":12,"factor":0.1}],"stock":{"b":2,"a":1},"parts":[1,2],"colour":"#ff000080"})");
}

TEST(Data, WrongTypesFailTheRecordAndNameTheKey) {
    for (auto text : {R"({"acitivtyId": "12x"})", R"({"parts": {"a": 1}})", R"({"prices": [{"coins": 3000000000}]})",
                      R"({"flavour": "bitter"})", R"({"name": [1]})"}) {
        ExpectError("dish: \"");
        Dish dish;
        EXPECT_FALSE(ReadJsonText(dish, text, "dish")) << text;
    }
    ExpectError("broken: ");
    Dish dish;
    EXPECT_FALSE(ReadJsonText(dish, "{\"name\": ", "broken"));
}

TEST(Data, TextsThatWouldCrashTheirReaderAreRefused) {
    const std::string deep(1 << 20, '['), within = "[\"" + std::string(1000, '[') + "\\\"[\"]";
    ExpectError("too long or too deep");
    EXPECT_FALSE(IsJson(deep) || ParseJson(deep, "deep") || IsJson(deep + std::string(1 << 20, ']')));
    EXPECT_FALSE(IsJson("[" + std::string(20 << 20, ' ') + "]"));
    EXPECT_TRUE(IsJson(within) && ParseJson(within, "within"));

    struct Number {
        int value = 5;
        void Describe(Fields& f) { f("value", &value); }
    } number;
    ExpectError("doesn't take");
    EXPECT_FALSE(ReadJsonText(number, R"({"value": 1e300})", "huge"));
    EXPECT_EQ(number.value, 5);
}

TEST(Data, PatternsFromDataAreFilledOrRefused) {
    EXPECT_EQ(Format("{0}/{1}", 3, "ten"), "3/ten");
    EXPECT_EQ(Format("{0:D2}:{1:D2} {{x}}", 5, 123), "05:123 {x}");
    EXPECT_EQ(Format("{0:0.0}% {0:F2} {0:0.##} {1:N0}", 2.5, 1234567), "2.5% 2.50 2.5 1,234,567");
    for (auto pattern : {"{1}", "{", "}", "{0", "{x}", "{0:Q}", "{0:D99999999999}", "{0:%s}"}) EXPECT_FALSE(Format(pattern, 1)) << pattern;
}

} // namespace
