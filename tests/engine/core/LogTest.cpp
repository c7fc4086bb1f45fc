/*
 * An error announced by its formatted text doesn't fail the test.
 */
#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include "ExpectError.h"

TEST(Log, AnnouncedErrorsPass) {
    ExpectError("disk is full");
    Log::Error("{} is full", "disk");
}
