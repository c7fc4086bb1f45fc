/*
 * Checks a weighted draw that keeps its counts in a save, so that one full round deals out exactly
 * the weights. The draw of one object from a list gets no save and is judged by its frequency.
 */
#include "foundation/core/WeightedRandom.h"

#include "engine/core/Object.h"
#include "foundation/saves/YmKVDataBase.h"

#include <gtest/gtest.h>
#include <set>

namespace {

class WeightedRandomTest : public testing::Test {
protected:
    std::unique_ptr<YmKVDataBase> m_Save = YmKVDataBase::FromBytes("");

    std::vector<int> Draw(const std::vector<int>& weights, int times) { // how often each came
        std::vector<int> came(weights.size());
        while (times-- > 0) ++came.at(WeightedRandom::GetRandomWeightedIndex(weights, "P", *m_Save));
        return came;
    }
};

TEST_F(WeightedRandomTest, EachComesAsOftenAsItsWeightSays) {
    std::vector<int> weights = {3, 0, 5, 1};
    for (int round = 0; round < 4; ++round) EXPECT_EQ(Draw(weights, 9), weights);
    EXPECT_EQ(m_Save->ReadInt("P2"), 5);
    // A full round is 3 + 0 + 5 + 1 = 9 draws; this tenth one clears the counts and leaves a
    // single 1.
    Draw(weights, 1);
    EXPECT_EQ(m_Save->ReadInt("P0") + m_Save->ReadInt("P2") + m_Save->ReadInt("P3"), 1) << "all began anew";
}

TEST_F(WeightedRandomTest, SurvivesChangedWeights) {
    m_Save->WriteInt("P0", 40);
    // The stored count of 40 is above the weight of 10, so index 0 is spent and both draws go to
    // index 1.
    EXPECT_EQ(Draw({10, 2}, 2), (std::vector{0, 2}));
    EXPECT_EQ(Draw({10, 2}, 12), (std::vector{10, 2}));
    EXPECT_EQ(Draw({0, 0}, 1), (std::vector{1, 0})) << "nothing to draw gives the first";
}

TEST_F(WeightedRandomTest, DrawsOneObject) {
    std::vector<WeightedRandom::RandomItem<std::string>> items = {{"a", 1}, {"never", 0}, {"b", 3}};
    std::multiset<std::string> drawn;
    for (int i = 0; i < 4000; ++i) drawn.insert(*WeightedRandom::GetRandomObject(items));
    EXPECT_EQ(drawn.count("never"), 0u);
    // A quarter of 4000 is expected, and 120 is over four standard deviations of about 27.
    EXPECT_NEAR(double(drawn.count("a")), 1000, 120);
    items.clear();
    EXPECT_EQ(WeightedRandom::GetRandomObject(items), nullptr);
}

} // namespace
