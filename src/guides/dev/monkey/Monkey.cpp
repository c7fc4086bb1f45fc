#include "guides/dev/monkey/Monkey.h"

#include "engine/draw/Screen.h"
#include "engine/frame/Frame.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Touchable.h"
#include "guides/dev/GuideBot.h"
#include "guides/dev/player/Month.h"
#include "platform/phone/LocalPhone.h"

#include <fstream>

namespace {

constexpr const char* Breaths[] = {"0.02", "0.02", "0.05", "0.1", "0.15", "0.25", "0.4", "0.7"}; // seconds between touches
constexpr const char* Lingerings[] = {"1", "1", "2", "2", "3", "6", "20"};
constexpr const char* Absences[] = {"+1s", "+20s", "+5m", "+40m", "+2h", "+5h", "+9h", "+1d", "+3d"};
constexpr const char* Turns[] = {"-2d", "-3h", "-10m", "+10m", "+3h", "+2d"};
constexpr const char* Screens[] = {"1440x720", "1024x768", "2400x1080 left 90", "2400x1080 right 90", "800x600", "1920x1080"};
constexpr const char* Words[] = {"a", "DELETE", "  ", "<b>{0}%s", "厨师🍋", "0123456789012345678901234567890123456789"};
constexpr const char* Outages[] = {"network off", "time never", "time ok after 10"};
constexpr const char* Requests[] = {"login", "bind", "logout", "storage", "choose", "commit",   "delete",  "notifications",
                                    "album", "page", "code",   "video",   "prices", "purchase", "restore", "interstitial"};
constexpr const char* Answers[] = {"fail", "fail", "never", "never", "ok", "twice", "ok after 3", "fail after 3", "ok after 40"};

const std::filesystem::path& Emptied(const std::filesystem::path& file) { return std::ofstream{file}, file; }

std::string PointText(glm::vec2 point) { return fmt::format("{:.0f},{:.0f}", point.x, float(Screen::Size().y) - point.y); }

Node* TakerOfTouches(Node* hit) {
    Node* taker = Events::GetEventHandler<PointerClickHandler>(hit);
    return taker ? taker : Events::GetEventHandler<PointerDownHandler>(hit);
}

} // namespace

const Monkey::Whim Monkey::Whims[] = {
    {1200, &Monkey::Tap},      {200, &Monkey::TapWithTwo}, {100, &Monkey::Drum},    {100, &Monkey::Drag},     {20, &Monkey::RestThumb},
    {100, &Monkey::PressBack}, {15, &Monkey::Type},        {80, &Monkey::Linger},   {12, &Monkey::StayAway},  {4, &Monkey::TurnClock},
    {6, &Monkey::Resize},      {12, &Monkey::UpsetPhone},  {3, &Monkey::HealPhone}, {1, &Monkey::StartAgain}, {5, &Monkey::HandOver},
};

Monkey::Monkey(const std::filesystem::path& play, int seed, const std::filesystem::path& save) : m_Play(Emptied(play)), m_Dice(seed) {
    m_Play.Run();
    Say("entries all");
    Say("lessons on");
    Say("clock " + Month::NextDay(save).Text("yyyy-MM-dd") + " 12:00");
    m_Play.Improvise(save.empty() ? "restart new" : fmt::format("restart from \"{}\"", std::filesystem::absolute(save).string()));
    HealPhone();
    Say("open boot");
}

void Monkey::Run(int touches) {
    int weights = 0;
    for (const Whim& whim : Whims) weights += whim.weight;
    while (m_Touches < touches) {
        const Whim* whim = Whims;
        for (int draw = m_Dice.Range(0, weights); draw >= whim->weight; ++whim) draw -= whim->weight;
        (this->*whim->does)();
        Say(fmt::format("wait {}", m_Dice.Pick(Breaths)));
    }
    HandOver(); // in the game as it was left, and after a night
    for (auto* line : {"clock +12h", "restart", "open boot", "bot 2 sitting"}) Say(line);
}

void Monkey::Say(const std::string& line) {
    if (line == "open boot") m_Eye.WatchPopups();
    m_Play.Improvise(line);
    if (!Frame::Quits()) return;
    m_Play.Improvise("restart"); // it has found a way out of the game
    Say("open boot");
}

// ---------------------------------------------------------------- where to

// All on the screen that takes touches, covered or not, in a random order.
std::vector<Monkey::Target> Monkey::Targets() {
    std::vector<Target> targets;
    for (const Touchable* touchable : Touchable::All()) {
        const Node* taker = touchable->Self().Running() ? TakerOfTouches(touchable->Self().GetNode()) : nullptr;
        if (!taker || std::ranges::count(targets, taker, &Target::node)) continue;
        if (auto point = GuideBot::OnScreen(*touchable->Self().GetNode())) targets.push_back({taker, *point});
    }
    m_Dice.Shuffle(targets);
    return targets;
}

// Mostly at what it can reach, and of a few such things at the one that it knows least.
std::string Monkey::Aim() {
    ++m_Touches;
    const std::vector<Target> targets = Targets();
    if (targets.empty() || m_Dice.Chance(0.1f)) return Anywhere();
    const Target* best = &targets[0];
    int* times = nullptr;
    for (int choices = m_Dice.Range(0, 8); const Target& target : targets) {
        if (choices == 0) break;
        if (TakerOfTouches(EventSystem::HitTest(target.point).node.Get()) != target.node) continue;
        if (int& known = m_Touched[target.node->Path()]; !times || known < *times) best = &target, times = &known;
        --choices;
    }
    if (times) ++*times;
    return PointText(best->point);
}

std::string Monkey::Anywhere() { return PointText(glm::vec2{m_Dice.Value(), m_Dice.Value()} * glm::vec2(Screen::Size())); }

// ---------------------------------------------------------------- whims

void Monkey::Tap() { Say("touch " + Aim()); }

void Monkey::TapWithTwo() {
    const std::string first = Aim();
    Say("touch " + first + " " + (m_Dice.Chance(0.3f) ? first : Aim()));
}

void Monkey::Drum() {
    const std::string line = "touch " + Aim();
    for (int times = m_Dice.Range(2, 5); times--;) Say(line);
}

void Monkey::Drag() {
    const std::string from = Aim();
    Say("drag " + from + " " + Anywhere());
}

void Monkey::RestThumb() {
    const std::string point = Aim();
    Say("thumb down " + point);
    for (int whiles = m_Dice.Range(0, 4); whiles--; Say("wait 0.3")) m_Dice.Chance(0.3f) ? PressBack() : Tap();
    Say("thumb up " + point);
}

void Monkey::PressBack() { Say("key back"); }

void Monkey::Type() {
    Say(fmt::format("letters \"{}\"", m_Dice.Pick(Words)));
    if (m_Dice.Chance(0.5f)) Say("key enter");
}

void Monkey::Linger() { Say(fmt::format("wait {}", m_Dice.Pick(Lingerings))); }
void Monkey::StayAway() { Say(fmt::format("clock {}", m_Dice.Pick(Absences))); }
void Monkey::TurnClock() { Say(fmt::format("clock device {}", m_Dice.Pick(Turns))); }
void Monkey::Resize() { Say(fmt::format("screen {}", m_Dice.Pick(Screens))); }

void Monkey::UpsetPhone() {
    if (m_Dice.Chance(0.2f)) return Say(fmt::format("phone {}", m_Dice.Pick(Outages)));
    const char* request = m_Dice.Pick(Requests);
    Say(fmt::format("phone {} {}", request, m_Dice.Pick(Answers)));
}

void Monkey::HealPhone() {
    for (auto scripts = LocalPhone::Instance().Scripts(); auto& script : scripts) Say("phone " + script.first + " usual");
    if (m_Poor) Say("phone purchase cancel");
}

void Monkey::StartAgain() {
    Say(m_Dice.Chance(0.5f) ? "kill" : "restart");
    Say("open boot");
}

// Whatever it has done, a player must get on from here. And it gets to see what follows a won level.
void Monkey::HandOver() {
    HealPhone();
    Say("screen 1440x720");
    Say("bot 1");
}
