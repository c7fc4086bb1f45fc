#include "level/dev/Ym_FightTest.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Files.h"
#include "engine/scene/Fields.h"
#include "foundation/tables/YmGameConfigManager.h"

namespace {
struct Runner {
    Ref<Ym_FightTest> test;
};

std::optional<Files::Path> TestFile(const std::string& name) {
    Files::Path inside = Files::Path(name).lexically_normal();
    if (YmGameConfigManager::Instance().BuildDebugMode() && !inside.empty() && *inside.begin() == "Test") return Files::Path(".") / inside;
    Log::Warning("{} is no file of a test", name);
    return std::nullopt;
}
} // namespace

Ym_FightTest* Ym_FightTest::Instance() { return Instances::Of<Runner>().test.Get(); }

void Ym_FightTest::Describe(Fields& f) {
    f("CoinIcon", &CoinIcon), f("Mode", &Mode), f("TestLvType", &TestLvType);
    f("ManualModeWorldId", &ManualModeWorldId), f("ManualModeKitchenId", &ManualModeKitchenId), f("ManualModeLevel", &ManualModeLevel);
    f("ForceChangeLvType", &ForceChangeLvType), f("TestLvMode", &TestLvMode);
    f("AutoModeLevelStart", &AutoModeLevelStart), f("AutoModeLevelEnd", &AutoModeLevelEnd), f("AutoModeCount", &AutoModeCount),
        f("AutoModeDelay", &AutoModeDelay);
    f("ModeLevelStar", &ModeLevelStar), f("InBoundMode", &InBoundMode), f("WriteLog", &WriteLog), f("WriteReport", &WriteReport),
        f("DisableRecord", &DisableRecord);
    f("EnableFoodTest", &EnableFoodTest), f("FoodTest1", &FoodTest1), f("FoodTest2", &FoodTest2), f("FoodTest3", &FoodTest3);
    f("TestItem", &TestItem), f("TestItem1", &TestItem1), f("TestItem2", &TestItem2), f("TestItem3", &TestItem3),
        f("TestItem4", &TestItem4);
    f("ManualAllDeviceFoodLv", &ManualAllDeviceFoodLv), f("ShowGMMenu", &ShowGMMenu);
}

void Ym_FightTest::Start() {
    Bind(*GetNode());
    Instances::Of<Runner>().test = this;
}

void Ym_FightTest::StartFight() {
    Log::Warning("请在编辑器中开启自动测试模式！");
    InBoundMode = false;
    Mode = YmAutoTestMode::Auto;
}

Task<std::optional<std::string>> Ym_FightTest::ReadStringFromFile(int, std::string fname) {
    Log::Warning("读取文件..{}", fname);
    co_return ReadStringFromFileSync(fname);
}

std::optional<std::string> Ym_FightTest::ReadStringFromFileSync(const std::string& filePath) {
    auto file = TestFile(filePath);
    return file ? Files::Read(*file) : std::nullopt;
}

bool Ym_FightTest::SaveFileSync(const std::string& filePath, std::string_view data) {
    auto file = TestFile(filePath);
    return file && Files::Replace(*file, data);
}
