#pragma once
#include "engine/core/Enum.h"
#include "engine/pictures/Picture.h"
#include "ui/dialogs/Bound.h"

#include <optional>

#define AUTO_TEST_MODES(X) X(Auto, 0) /* a range of levels */ X(Manual, 1) /* one level */
NAMED_ENUM(YmAutoTestMode, AUTO_TEST_MODES)

// Which case of a table of tests runs.
struct YmAutoTestData {
    std::string TestCSVFileName;
    int TestIndex = -1, TestCount = 0;
};

// What a scene says of automatic runs in the development environment. The runs themselves are the bot's: ./play --bot.
class Ym_FightTest final : public Component, public Bound {
    COMPONENT(Ym_FightTest)
public:
    static constexpr std::string_view TestDataPath = "Test/UD/";
    static Ym_FightTest* Instance(); // of the loaded scene

    Ref<Picture> CoinIcon;
    YmAutoTestMode Mode = YmAutoTestMode::Manual;
    int TestLvType = 0;

    // one level
    int ManualModeWorldId = 1, ManualModeKitchenId = 1, ManualModeLevel = 1;
    bool ForceChangeLvType = false;
    int TestLvMode = 100002; // by the clock

    // a range
    int AutoModeLevelStart = 1, AutoModeLevelEnd = 1, AutoModeCount = 1, AutoModeDelay = 200; // milliseconds
    int ModeLevelStar = 1;
    bool InBoundMode = false, WriteLog = true, WriteReport = true, DisableRecord = true;

    // foods, boosters, upgrades
    bool EnableFoodTest = false;
    int FoodTest1 = 0, FoodTest2 = 0, FoodTest3 = 0;
    bool TestItem = false, TestItem1 = false, TestItem2 = false, TestItem3 = false, TestItem4 = false;
    int ManualAllDeviceFoodLv = 0;
    bool ShowGMMenu = false;

    void Describe(Fields& f) override;
    void Start() override;
    void StartFight();

    // Only in a debug build, and only below "Test/". Nothing for a file that isn't there, or may not be.
    static Task<std::optional<std::string>> ReadStringFromFile(int type, std::string fname);
    static std::optional<std::string> ReadStringFromFileSync(const std::string& filePath);
    static bool SaveFileSync(const std::string& filePath, std::string_view data);

private:
    Child<Node> m_Canvas{this, "Canvas", MayMiss};
};
