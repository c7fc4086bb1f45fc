/*
 * Two places register three times over, yet each clears once, and the one registered later goes
 * first.
 */
#include "engine/core/Service.h"

#include <gtest/gtest.h>

TEST(Instances, ASlotThatIsFilledAgainAndAgainIsClearedOnce) {
    std::string cleared;
    for (int level = 0; level < 3; ++level) {
        Instances::OnClear([&] { cleared += 'a'; });
        Instances::OnClear([&] { cleared += 'b'; });
    }
    Instances::Clear();
    EXPECT_EQ(cleared, "ba");
}
