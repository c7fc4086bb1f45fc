// What plays say about tutorials.
#include "engine/core/Command.h"
#include "engine/dev/Play.h"
#include "engine/draw/Screen.h"
#include "guides/dev/GuideBot.h"
#include "guides/Lessons.h"
#include "guides/overlay/Ym_Guide.h"
#include "userdata/map/dev/ProgressPlay.h"
#include "userdata/player/GUserGuideData.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

const Command option("--lessons", "", "with tutorials, as a person's game has them");

struct Course {
    bool on = false;
    std::string pictures;           // how their files begin
    std::vector<std::string> shown; // since the last question
    int dishSteps = 0;
};

std::string NameOfStep(const Ym_GuideCore& step) { return step.m_GuideType ? std::to_string(step.m_GuideType) : "dish"; }
Ym_GuideCore* Current() { return Ym_Guide::Instance() ? Ym_Guide::Instance()->CurrentGuide() : nullptr; }

// On the screen as it is, and on a tablet's.
Task<> TakePictures(std::string file) {
    co_await Seconds(0.6f);
    const glm::ivec2 size = Screen::Size();
    Play::Shoot(file + ".png");
    Screen::SetSize({1024, 768});
    for (int i = 0; i < 2; ++i) co_await NextFrame();
    co_await EndOfFrame();
    Play::Shoot(file + "-tablet.png");
    Screen::SetSize(size);
}

struct Witness {
    Ref<Ym_GuideCore> last;
    Subscription looks = Frame::On(Frame::Phase::End, [this] {
        if (!Play::Running() || !Current() || Current() == last.Get()) return;
        last = Current();
        Course& course = Play::Running()->Keep<Course>();
        course.shown.push_back(NameOfStep(*last));
        std::string name = last->m_GuideType ? fmt::format("{:04}", last->m_GuideType) : fmt::format("dish{:02}", ++course.dishSteps);
        if (!course.pictures.empty()) TakePictures(course.pictures + name).Forget();
    });
};

void Begin() {
    if (!Play::Running() || !Play::Running()->Keep<Course>().on) return;
    Lessons::Install();
    Instances::Of<Witness>();
}
const AtGameStart again(Begin);

const PlayCommand lessonsOn("lessons on", "[PICTURES]",
                            "tutorials show, also after a restart; pictures of each step go to files that begin so",
                            [](Play& play, const PlayWords& words) {
                                Course& course = play.Keep<Course>();
                                course.on = true;
                                course.pictures = words.empty() ? "" : words[0];
                                Begin();
                                if (!play.WaitFor(Ym_Guide::Instance, 5)) Play::Fail("the overlay didn't load");
                            });

const PlayCommand untilLesson("until lesson", "STEP [SECONDS]", "that step is on the screen, or one of a new dish: dish",
                              [](Play& play, const PlayWords& words) {
                                  auto shows = [&] { return Current() && NameOfStep(*Current()) == words[0]; };
                                  if (!play.WaitFor(shows, words.size() > 1 ? Play::Number(words[1]) : 15)) Play::Fail("it didn't come");
                                  play.Wait(0.8f); // one reads it
                              });

const PlayCommand follow("follow", "[STEP]", "the bot follows the tutorial until the overlay is gone, or that step shows",
                         [](Play& play, const PlayWords& words) {
                             if (!play.WaitFor(GuideBot::OverlayIsUp, 15)) Play::Fail("no tutorial came");
                             GuideBot bot;
                             auto there = [&] {
                                 return words.empty() ? !GuideBot::OverlayIsUp() : Current() && NameOfStep(*Current()) == words[0];
                             };
                             if (!play.WaitFor(there, 60)) Play::Fail("it didn't get there");
                         });

const PlayCommand expectLessons("expect lessons", "[STEP…]", "just these were shown since the last question, in this order",
                                [](Play& play, const PlayWords& words) {
                                    auto shown = std::exchange(play.Keep<Course>().shown, {});
                                    if (shown != words) Play::Fail(fmt::format("these were: {}", fmt::join(shown, " ")));
                                });

// The map's own lessons, each with the last level before which it comes.
const std::pair<int, LevelId> mapLessons[] = {{120, {1, 1, 4}},  {360, {1, 1, 11}}, {610, {1, 2, 15}},
                                              {630, {1, 2, 99}}, {910, {1, 99, 0}}, {930, {2, 1, 0}}};

const AfterReached earlierLessons([](const MapPlace& place) {
    auto markSeen = [&](int step, const LevelId& id) {
        if (std::tuple(id.world, id.kitchen, id.level) < std::tuple(place.world, place.kitchen, place.level))
            GUserGuideData::Instance().SetGuideComplete(step, GUserGuideState::Complete);
    };
    for (const GuideStep& step : GuideStep::All())
        if (step.when.once) markSeen(step.id, step.when.level);
    for (auto& [step, id] : mapLessons) markSeen(step, id);
});

} // namespace
