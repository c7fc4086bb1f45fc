/*
 * Collects the log while the device info is written and demands 17 lines, among them no graphics
 * card label without a value.
 */
#include "foundation/core/YmDeviceUtil.h"

#include "engine/core/Log.h"
#include "engine/draw/Window.h"

#include <gtest/gtest.h>

TEST(YmDeviceUtilTest, TheLogSaysWhatDraws) {
    ASSERT_TRUE(Window::OpenHidden());
    std::string log;
    int listener = Log::Listen([&](Log::Level, std::string_view line) { log.append(line).append("\n"); });
    YmDeviceUtil::ShowDeviceInfo();
    Log::Unlisten(listener);

    EXPECT_EQ(std::ranges::count(log, '\n'), 17);
    EXPECT_EQ(log.find("显卡类型：\n"), log.npos) << log;
}
