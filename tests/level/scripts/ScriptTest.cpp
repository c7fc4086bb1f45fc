/*
 * Runs small scripts, written as table rows, in an open level and compares the griddle and the
 * plates before and after as short texts. OpenWith turns the rows into JSON, swaps them in and
 * opens the level; Lay puts foods down, a tap or the trigger itself starts the run, and Seen reads
 * the slots back in the same notation. Rows that branch can lead to one of two note rows, which
 * leave cream or berries on a separate device, so the path taken shows in the text.
 */
#include "engine/core/Log.h"
#include "ExpectError.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDevice.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/LevelGame.h"
#include "level/scripts/Ym_VisualFoodFly.h"
#include "userdata/player/GUserFightData.h"

#include <sstream>

namespace {

// The pancake kitchen with scripts: the griddle has two slots and throws, the plates are three. The cream can takes notes.
constexpr int Griddle = 3020, Plates = 3030, Notes = 3070, Absent = 3100;
constexpr int Raw = 4020, Golden = 4030, Cake = 4050, Cream = 4110, Berries = 4130, Full = 4150, Juice = 4210; // juice piles up to three
constexpr int Yes = 90, No = 91;                                                                               // rows that leave a note

struct Row {
    int op;
    std::vector<int> p = {};
    // Where to go on afterwards: 0 ends the path, 1 means the row that follows, anything else is
    // the id of a row. The branch targets among the parameters are written the same way.
    int oa = 0;
};

class Scripts : public LevelGame {
protected:
    std::vector<std::string> warnings;
    // Declared after the list it fills, so the list exists before the first message can arrive.
    int listener = Log::Listen([this](Log::Level level, std::string_view text) {
        if (level == Log::Level::Warning) warnings.emplace_back(text);
    });
    // The listener holds a pointer to this fixture, so it has to go before the fixture does.
    ~Scripts() override { Log::Unlisten(listener); }

    // The rows get the ids 11, 12 …, after a trigger on the griddle.
    void OpenWith(const std::vector<Row>& script, int trigger = 2, Items items = {}) {
        std::string json;
        auto add = [&](int id, const Row& row) {
            // A comma goes before each row but the first. Row 11 with {509, {3070, 4110, 1}}
            // becomes {"id": 11, "e": 1, "op": 509, "oa": 0, "p1": 3070, "p2": 4110, "p3": 1}.
            json += fmt::format(R"({}{{"id": {}, "e": 1, "op": {}, "oa": {})", json.empty() ? "" : ",", id, row.op, row.oa);
            for (std::size_t i = 0; i < row.p.size(); ++i) json += fmt::format(R"(, "p{}": {})", i + 1, row.p[i]);
            json += "}";
        };
        // The trigger goes on with the row that follows, so the script has to begin at 11. The
        // helper rows start at 90, which leaves room for 79 rows of script.
        add(10, {trigger, {Griddle}, 1});
        for (int id = 11; auto& row : script) add(id++, row);
        add(Yes, {509, {Notes, Cream, 1}}), add(No, {509, {Notes, Berries, 1}});
        // The rows 9015 set how many of a food share a plate: three juices or one cake. A food
        // without such a row finds no room there.
        add(100, {9001, {Griddle}}), add(101, {9001, {Plates}}), add(102, {9015, {Juice, Plates, 1, 3}}),
            add(103, {9015, {Cake, Plates, 1, 1}});
        // The table goes in before the level opens, so that the level starts with these rows.
        Tables(1).Take("CF9.json", R"({"data": [)" + json + "]}", "test");
        GUserFightData::Instance().SetUpgradeStar(1, 1, 40, 2);
        OpenQuiet(1, 7, std::move(items));
        // The scene is changed only after opening, because the kitchen's objects don't exist
        // before. Throws need a throw point where they start; the plates get none, and a throw
        // from there does nothing.
        Level().Kitchen()->GetFoodById(Juice)->Get<Ym_MonoFood>()->Stackable = true;
        Level().GetDeviceById(Griddle)->DeviceObj->GetNode()->Add<Ym_VisualDevice_FoodThrowPoint>();
        for (int i = 0; i < 3; ++i) Slot(Plates, i).m_ToolObject->GetNode()->Add<Ym_VisualFoodFlyTarget>();
        // Drops what opening the level has warned about, so that a test sees only its script's own
        // warnings.
        warnings.clear();
    }

    // "4020 - | 4210x3 - -": the griddle, then the plates; a note follows as " yes" or " no".
    void Lay(const std::string& foods) {
        std::istringstream words(foods);
        int device = Griddle, slot = 0;
        for (std::string word; words >> word; ++slot) {
            int food = 0, count = 1;
            // The bar sets the slot to -1 because the loop still adds one, so the next word lands
            // on the first plate. A dash isn't a number, adds nothing and just moves on to the
            // next slot. For 4210x3 both numbers are read; for 4020 the count stays 1.
            if (word == "|") device = Plates, slot = -1;
            else if (std::sscanf(word.c_str(), "%dx%d", &food, &count) > 0)
                Level().GetDeviceById(device)->AddFood(food, count, false, &Slot(device, slot));
        }
        Frame::For(0.1f);
    }
    std::string Seen() {
        std::vector<std::string> words;
        for (int device : {Griddle, Plates}) {
            for (auto& slot : Level().GetDeviceById(device)->m_ToolList) {
                int count = slot->m_Food ? slot->m_Food->StackCount() : 0;
                words.push_back(count == 0   ? "-"
                                : count == 1 ? std::to_string(slot->GetFoodId())
                                             : fmt::format("{}x{}", slot->GetFoodId(), count));
                // Marks a slot that is ready with an exclamation mark, which Lay doesn't write.
                if (slot->Status == Ym_DeviceTool::Ready) words.back() += "!";
            }
            if (device == Griddle) words.push_back("|");
        }
        if (int note = Slot(Notes).GetFoodId()) words.push_back(note == Cream ? "yes" : "no");
        return fmt::format("{}", fmt::join(words, " "));
    }
    std::vector<Ym_VisualFoodFly*> Flights() { return controller.FightMono()->GetNode()->FindAllIn<Ym_VisualFoodFly>(); }
    int Warned(std::string_view part) {
        return int(std::ranges::count_if(warnings, [&](auto& text) { return text.find(part) != text.npos; }));
    }
};

TEST_F(Scripts, EveryRowDoesWhatItSays) {
    // Each case starts in a newly opened level, so none depends on the one before. Waits are given
    // in milliseconds, at most 500 here, so that every script is through after a second. A target
    // of 0 isn't treated alike everywhere: row 131 finds its cake and still takes the other
    // branch, while row 132 simply ends. Similar rows stand together to show their difference: 504
    // takes one food off each pile, so 4210x3 becomes 4210x2, and 505 clears the plates.
    const struct {
        std::vector<Row> script;
        std::string before, after; // a second after a tap on the griddle's first slot
    } cases[] = {
        {{{100, {Yes, No}}}, "", "- - | - - - yes"},
        {{{100, {Yes, No}}}, "4020", "4020 - | - - - no"},
        {{{101, {Yes, No}}}, "4020", "4020 - | - - - yes"},
        {{{102, {Griddle, Yes, No}}}, "4020 4020", "4020 4020 | - - - no"},
        {{{102, {Absent, Yes, No}}}, "", "- - | - - -"},
        {{{106, {Griddle, Yes, No}}}, "4020 4210x2", "4020 4210x2 | - - - yes"},
        {{{107, {Griddle, Juice, Yes, No}}}, "4020 4210x3", "4020 4210x3 | - - - no"},
        {{{108, {Plates, Cake, Yes, No}}}, "| 4050 4120 -", "- - | 4050 4120 - yes"},
        {{{108, {Plates, Cake, Yes, No}}}, "| 4050 4120 4210", "- - | 4050 4120 4210 no"},
        {{{108, {Plates, Raw, Yes, No}}}, "", "- - | - - - no"}, // no stack size, no room
        {{{120, {Plates, 2, Yes, No}}}, "", "- - | - - - yes"},
        {{{121, {Cake, 2, Yes, No}}}, "", "- - | - - - no"},
        {{{130, {Raw, Yes, No}}}, "- 4020", "- 4020 | - - - no"},
        {{{131, {Plates, Cake, Yes, No}}}, "| - 4050", "- - | - 4050 - yes"},
        {{{131, {Plates, Cake, 0, No}}}, "| - 4050", "- - | - 4050 - no"},
        {{{132, {Juice, 2, Yes, No}}}, "4210x2", "4210x2 - | - - - yes"},
        {{{132, {Juice, 2, 0, No}}}, "4210x2", "4210x2 - | - - -"},
        {{{140, {Raw, 1, No}}, {507, {Cake, 1}}}, "- 4020", "- 4050 | - - -"},
        {{{150, {Cream, Berries, 0, 0, 0, 0, 0, Yes, No}}}, "4120", "4120 - | - - - no"},
        {{{150, {Cream, Berries, 0, 0, 0, 0, 0, Yes, No}}, {9072, {Berries, Absent}}}, "4120", "4120 - | - - - yes"},
        {{{511, {Griddle, 0, 7, 3}, 1}, {161, {7, 3, Yes, No}}}, "4020", "4020 - | - - - yes"},
        {{{511, {Griddle, 0, 7, 3}, 1}, {161, {7, 3, Yes, No}}}, "4020 4020", "4020 4020 | - - - no"}, // the last one is marked

        {{{501, {Raw, 500}, Yes}}, "4050", "4020 - | - - - yes"},
        {{{502, {Plates, Raw, 500, Cake}, Yes}}, "| 4120", "- - | 4120 4050 - yes"},
        {{{502, {Griddle, Raw, 500, Cake}, Yes}}, "4120 4120", "4120 4120 | - - -"},
        {{{561, {Plates, Raw, 500, Cake}}}, "| 4120", "- - | 4050 - -"},
        {{{562, {Raw, 500, Cake}, Yes}}, "", "4050 - | - - - yes"},
        {{{552, {Plates, Cake, Raw, 500, Full, Yes, No}}}, "| - 4050 4050", "- - | - 4150 4050 yes"},
        {{{552, {Plates, Cake, Raw, 500, Full, Yes, No}}}, "", "- - | - - - no"},
        {{{553, {Plates, Cake, Raw, 500, Full, 2, Yes, No}, 12}, {508, {Griddle, Raw, 1}}},
         "| 4050 4050 4050",
         "4020 - | 4150 4150 4050 yes"},
        {{{503, {}, 1}, {503, {}, 1}, {100, {Yes, No}}}, "4210x2", "- - | - - - yes"},
        {{{504, {Plates}}}, "| 4210x3 4050", "- - | 4210x2 - -"},
        {{{505, {Plates}}}, "| 4210x3 4050", "- - | - - -"},
        {{{509, {Plates, Cake, 1}, 1}, {506, {Plates, Cake, 1}}}, "| - 4050", "- - | 4050 - -"}, // the oldest goes
        {{{507, {Juice, 2}}}, "4020", "4210x2 - | - - -"},
        {{{508, {Plates, Juice, 3}}}, "| 4050 4050", "- - | 4210x3 4050 -"},
        {{{509, {Plates, Cake, 2}, Yes}}, "| - 4120", "- - | 4050 4120 4050 yes"},
        {{{509, {Plates, Cake, 0}, Yes}}, "", "- - | - - -"},
        {{{510, {Plates, Cake, Juice, 2}}}, "| 4050 4120 4050", "- - | 4210x2 4120 4210x2"},
        {{{512, {Plates, Cake, Full, 1, Yes, No}, 12}, {507, {Cake, 1}}}, "4020 | 4050 4050", "4050 - | 4150 4050 - yes"},
        {{{512, {Absent, Cake, Full, 1, Yes, No}}}, "", "- - | - - - no"},
        {{{520, {2}}}, "4210x3", "4210 - | - - -"},
        {{{521, {Plates, 2}}}, "| 4050 4050 4210x3", "- - | 4050 - 4210"},
        {{{522, {Plates, 2}}}, "| 4050 4050 4210x3", "- - | - - 4210x3"},
        {{{523, {Plates, Cake, 1}}}, "| 4120 4050 4050", "- - | 4120 - 4050"},
        {{{550, {Plates, Cream, Cake}, Yes}}, "| 4120 4140", "- - | 4120 4150 - yes"},
        {{{550, {Plates, Cream, Cake}, Yes}}, "| 4120", "- - | 4120 4050 - yes"},
        {{{550, {Plates, Cream}, Yes}}, "| 4120", "- - | 4120 - -"},
        {{{551, {Plates, Cream, 0, Yes, No}}}, "| 4050", "- - | 4120 - - yes"},
        {{{551, {Plates, Cream, 0, Yes, No}}}, "| 4120", "- - | 4120 - - no"},
        {{{571, {Griddle, Cake, Golden, Plates, 500}, 1}, {509, {Plates, Cake, 1}}}, "| 4120", "- - | 4120 4050 -"},
        {{{571, {Plates, Cake, Golden, Plates, 500}, Yes}}, "", "- - | - - -"}, // no throw point
        {{{572, {Griddle, 500}, Yes}}, "", "- - | - - - yes"},
        {{{591, {Plates}}}, "| 4050 - 4050", "- - | 4050! - 4050!"},
        {{{592}}, "4020 4020", "4020! 4020 | - - -"},
        {{{595, {Plates}, Yes}}, "", "- - | - - - yes"},
    };
    std::set<int> met = {103, 104, 105}; // which have no behaviour
    for (auto& one : cases) {
        SCOPED_TRACE(fmt::format("row {} on \"{}\"", one.script.front().op, one.before));
        for (auto& row : one.script) met.insert(row.op);
        OpenWith(one.script);
        Lay(one.before);
        // The tap counts as taken even on an empty griddle, because it starts the script.
        EXPECT_TRUE(Tap(Griddle));
        Frame::For(1);
        EXPECT_EQ(Seen(), one.after);
        // Nothing may be left waiting, or the text above would show only a state in between.
        EXPECT_EQ(Level().Scripts.Running(), 0);
        EXPECT_EQ(warnings, std::vector<std::string>());
    }
    // Every row type from 100 to 999 has to appear in a case or in the exceptions, so adding one
    // to the enum fails here until it gets a case.
    for (auto& op : MembersOf(Enum_CF9_op{})) EXPECT_TRUE(op.value < 100 || op.value > 999 || met.contains(op.value)) << op.name;
}

TEST_F(Scripts, SidesJoinInAnyOrderAndShowOnTheirPlate) {
    constexpr int Plate = 4310;
    OpenWith(
        {{551, {Plates, Berries, 0, 1, No}}, {551, {Plates, Berries, 0, Yes, No}}, {9041, {Plate, Berries, Juice}}, {9031, {Juice, Full}}});
    // Changes the parts of the full cake's model from cream to juice, so that the joined food on
    // its plate has a juice to show next to the berries.
    for (auto* part : Level().Kitchen()->GetFoodById(Full)->FindAllIn<Ym_MonoFoodItem>(Search::All))
        if (part->Id == Cream) part->Id = Juice, part->ex = "";
    Lay("| 4210");
    auto parts = [&] { return fmt::format("{}", fmt::join(Slot(Plates).m_Food->ShownParts(), " ")); };
    EXPECT_EQ(parts(), "4210");
    // The first row joins berries to the juice, which gives 4310, and goes on with the second.
    // That one finds the berries already there and leaves a no.
    Tap(Griddle);
    EXPECT_EQ(Seen(), "- - | 4310 - - no") << "once only";
    EXPECT_EQ(parts(), "4210 4130");
}

TEST_F(Scripts, ABrokenScriptWarnsOnceAndTheLevelGoesOn) {
    const struct {
        std::vector<Row> script;
        std::string_view warning;
    } cases[] = {
        {{{100, {11, 11}}}, "逻辑循环次数过多！逻辑:10将停止！"},
        {{{512, {Plates, Cake, Cake, 1, 11, 11}, 11}}, "逻辑循环次数过多！逻辑:10将停止！"},
        {{{100, {77, 77}}}, "未找到配置！[CF9:77]逻辑:10将停止！"},
        {{{103, {Plates, Yes, No}}}, "未找到可用的VisualAction！[CF9:11]逻辑:10将停止！"},
        {{{130, {0, Yes, No}}}, "id:11,p1无效！10将停止！"},
        {{{131, {Plates, 0, Yes, No}}}, "id:11,p2无效！10将停止！"},
    };
    for (auto& one : cases) {
        // This trigger needs no tap and would start the script again and again. A broken script
        // gets its trigger row switched off, so a whole second brings a single warning and the
        // level stays in play.
        OpenWith(one.script, 1);
        Frame::For(1);
        EXPECT_EQ(Warned(one.warning), 1) << one.warning;
        EXPECT_EQ(Tables(1).m_VisualConfig->GetConfigById(10)->e, 0);
        EXPECT_EQ(controller.FightState(), Ym_FightState::Start);
    }
}

TEST_F(Scripts, ARunHasFiftyRowsAndAMinute) {
    for (int rows : {49, 50}) {
        // The rows do nothing that matters here and each leads to the next. With 49 of them the
        // note is the fiftieth row and still runs; with 50 it would be the fifty-first, and the
        // run stops before it.
        std::vector<Row> script(rows, {592, {}, 1});
        script.back().oa = Yes;
        OpenWith(script);
        Tap(Griddle);
        // No frame passes after the tap: rows that don't wait all run within it.
        EXPECT_EQ(Seen().ends_with("yes"), rows == 49);
    }
    OpenWith({{501, {0, 0}, Yes}}); // waits for a slot in which nothing cooks
    Tap(Griddle);
    Frame::For(59);
    EXPECT_EQ(Level().Scripts.Running(), 1);
    Frame::For(2);
    EXPECT_EQ(Warned("逻辑[10]超时！"), 1);
    EXPECT_EQ(Level().Scripts.Running(), 0);
    // Unlike a broken script, one that ran out of time keeps its trigger and can start again.
    EXPECT_EQ(Tables(1).m_VisualConfig->GetConfigById(10)->e, 1);
}

// Looks for raw food on the griddle and for room on the plates, takes one raw food away, throws
// for 800 ms and puts the cake down at the end. The first two rows name no other branch, so the
// run ends if either finds nothing.
const std::vector<Row> thrower = {
    {130, {Raw, 1}}, {108, {Plates, Cake, 1}}, {520, {1}, 1}, {571, {Griddle, Cake, Golden, Plates, 800}, 1}, {509, {Plates, Cake, 1}}};

TEST_F(Scripts, FoodInTheAirHasItsPlaceAndLandsThere) {
    OpenWith(thrower, 1);
    Lay("4020 4020 | 4120 4120");
    EXPECT_EQ(Flights().size(), 1u) << "one plate is free";
    Frame::For(0.3f);
    // Clearing a plate in mid-flight makes room for the second raw food, whose throw is then in
    // the air together with the first.
    ThrowAway(Plates, 0);
    Frame::For(0.2f);
    EXPECT_EQ(Flights().size(), 2u);
    Lay("4020");
    // By now the first cake has landed on the third plate and the second is still flying. The
    // first plate looks empty but is reserved, so the new raw food has to stay on the griddle.
    Frame::For(0.25f);
    EXPECT_EQ(Seen(), "4020 - | - 4120 4050") << "the first plate is promised";
    Frame::For(2);
    EXPECT_EQ(Seen(), "4020 - | 4050 4120 4050");
}

TEST_F(Scripts, AThrowStandsStillInAPauseAndEndsWithItsLevel) {
    OpenWith(thrower, 1);
    Lay("4020");
    Frame::For(0.3f);
    // The reference turns false once the flying object is gone, which the end of the test relies
    // on.
    Ref<Ym_VisualFoodFly> fly = Flights().at(0);
    const glm::vec3 place = fly->GetNode()->WorldPosition();
    controller.OnGuideTriggerPause();
    Frame::For(2);
    ASSERT_TRUE(fly);
    EXPECT_EQ(fly->GetNode()->WorldPosition(), place);
    controller.OnGuideTriggerContinue();
    controller.OnTriggerFightOver();
    Frame::For(0.1f);
    EXPECT_FALSE(fly);
    // The raw food was taken away before the throw and the cake would have come after it, so
    // ending the level in between leaves neither.
    EXPECT_EQ(Seen(), "- - | - - -");
}

TEST_F(Scripts, ServingComesBeforeTheScriptAndBoostersCookAtOnce) {
    // The row asks for 5 s of cooking, but with the booster the cake is there after 0.1 s.
    OpenWith({{562, {Raw, 5000, Cake}}}, 2, {int(Enum_CD0_GConfig_data::立即烹饪)});
    Ym_Customer& guest = Guest(1, 40, {Cake, Juice});
    Frame::For(0.6f);
    Tap(Griddle);
    Frame::For(0.1f);
    EXPECT_EQ(Seen(), "4050 - | - - -");
    // The guest wants the cake, so this tap serves it straight from the griddle instead of
    // starting the script once more.
    Tap(Griddle);
    EXPECT_EQ(guest.WaitFoodList(), std::vector{Juice});
}

TEST_F(Scripts, AFoodWithoutARowStillShows) {
    OpenWith({{507, {4999, 1}}});
    // Gives a model the name of the unknown id, so that there is something to show although the
    // food table has no such row.
    Level().Kitchen()->GetFoodById(Full)->SetName("4999");
    Lay("4020");
    // The expected error has to be announced before the tap that causes it.
    ExpectError("4999");
    Tap(Griddle);
    EXPECT_TRUE(Slot(Griddle).m_Food->m_FoodObject);
}

} // namespace
