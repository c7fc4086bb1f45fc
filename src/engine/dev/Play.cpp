/*
 * Runs a play, a text file with one command a line, against the game. The constructor reads the
 * whole file and ties its lines to commands that have registered themselves; Run then executes
 * them in order, and they move the game on through Step, mostly by way of Wait and WaitFor. Log
 * entries and sounds are collected meanwhile, for the expect commands and for Step, which fails on
 * an error that nobody expects. A failure travels as an exception up to the static Run, which
 * prints it and returns 1.
 */
#include "engine/dev/Play.h"

#include "engine/dev/Gallery.h"
#include "engine/dev/PlayFrame.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/Touchable.h"
#include "engine/layout/Mask.h"
#include "engine/scene/Scene.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Text.h"
#include "engine/text/TextBox.h"
#include "engine/text/TextRenderer.h"

#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include <fstream>
#include <glm/common.hpp>

namespace {

// Pictures are on unless PICTURES is "0". When they are off, Shoot reports success without
// writing, so the same play passes with or without them.
bool TakesPictures() {
    const char* set = std::getenv("PICTURES");
    return !set || std::string_view(set) != "0";
}

// Static within the function, as Places is, so that commands registered from other files find the
// list made, in whatever order the files are initialized.
std::vector<const PlayCommand*>& Commands() {
    static std::vector<const PlayCommand*> commands;
    return commands;
}

std::vector<const PlayPlace*>& Places() {
    static std::vector<const PlayPlace*> places;
    return places;
}

// Words, with "several in one" between quotation marks; # begins a remark.
PlayWords Split(std::string_view line) {
    PlayWords words;
    for (std::size_t i = 0; i < line.size();) {
        if (line[i] == ' ' || line[i] == '\t' || line[i] == '\r') {
            ++i;
        } else if (line[i] == '#' && words.empty()) {
            // At the start of a line # needs no blank after it; further on it does, see below.
            break;
        } else if (line[i] == '"') {
            // Without a closing mark the word reaches to the end of the line. A quotation mark
            // counts only at the start of a word; inside one it is a plain letter.
            std::size_t end = std::min(line.find('"', i + 1), line.size());
            words.emplace_back(line.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            std::size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
            // "tap Shop # the door" ends after Shop, but "tap Shop #2" keeps #2 as a word.
            if (line[i] == '#' && (i == 0 || line.substr(i).starts_with("# "))) break;
            words.emplace_back(line.substr(i, end - i));
            i = end;
        }
    }
    return words;
}

glm::vec2 Point(const std::string& word) { // "700,400", as one reads it off a picture, from the upper left corner
    std::size_t comma = word.find(',');
    if (comma == word.npos) Play::Fail("\"" + word + "\" is no point such as 700,400");
    // Pictures count y from the top, the engine from the bottom: on a screen 1080 high "700,400"
    // becomes 700, 680.
    return {Play::Number(word.substr(0, comma)), Screen::Size().y - Play::Number(word.substr(comma + 1))};
}

} // namespace

PlayCommand::PlayCommand(std::string_view name, std::string_view words, std::string_view help, void (*run)(Play&, const PlayWords&))
    : name(name), words(words), help(help), run(run) {
    // Lines keep pointers to their commands, so a command has to outlive the plays that use it, as
    // static ones do.
    Commands().push_back(this);
}

PlayPlace::PlayPlace(bool (*open)(Play&, const PlayWords&)) : open(open) { Places().push_back(this); }

// ---------------------------------------------------------------- the run

static Play* s_Running = nullptr;
Play* Play::Running() { return s_Running; }

Play::Play(std::filesystem::path file) : m_File(std::move(file)) {
    std::ifstream in(m_File);
    if (!in) Fail("no play " + m_File.string());
    std::string errors, text;
    while (std::getline(in, text)) {
        try {
            // Blank lines and remarks are counted too, so the numbers match the file. Errors are
            // gathered over the whole file, and one start shows them together.
            if (auto line = Read(++m_LineCount, text)) m_Lines.push_back(*line);
        } catch (const std::exception& error) { errors += fmt::format("{}:{}: {}\n", m_File.string(), m_LineCount, error.what()); }
    }
    if (!errors.empty()) Fail(errors.substr(0, errors.size() - 1));
    // Comes after the last Fail: when a constructor throws, the destructor doesn't run, and a
    // listener added earlier would stay behind with a dangling pointer.
    m_Listener = Log::Listen([this](Log::Level level, std::string_view text) { Listen(level, text); });
    s_Running = this;
    setenv("LC_ALL", "C", 1); // English, whatever this machine speaks
}

std::optional<Play::Line> Play::Read(int number, const std::string& text) {
    PlayWords words = Split(text);
    if (words.empty()) return std::nullopt;
    for (std::size_t count : {2, 1}) { // "expect text" before "expect"
        if (words.size() < count) continue;
        auto found = std::ranges::find(Commands(), count == 2 ? words[0] + " " + words[1] : words[0], &PlayCommand::name);
        if (found == Commands().end()) continue;
        const PlayCommand& command = **found;
        words.erase(words.begin(), words.begin() + count);
        // Words of the usage text that begin with [ may be left out: "X,Y X,Y [SECONDS]" needs
        // two. Thanks to this check commands may read their needed words without a test, but must
        // look at the size before they read an optional one.
        auto needed = std::ranges::count_if(Split(command.words), [](auto& word) { return word[0] != '['; });
        if (std::ssize(words) < needed) Fail(fmt::format("{} {}", command.name, command.words));
        return Line{number, text, &command, words};
    }
    Fail(fmt::format("no command \"{}\"", text));
}

Play::~Play() {
    // The listener holds this play's address, so it has to go before the play does.
    Log::Unlisten(m_Listener);
    s_Running = nullptr;
}

// Looks through the whole file, lines still to come included: an error usually appears before the
// line that asks for it, and must not fail the play until then.
std::vector<std::string> Play::ExpectedErrors() const {
    std::vector<std::string> parts;
    for (auto& line : m_Lines)
        if (line.command->name == "expect error") parts.push_back(line.words[0]);
    return parts;
}

void Play::Listen(Log::Level level, std::string_view text) {
    m_Log.emplace_back(text);
    // The last twelve entries are enough for the message of a failure; errors are kept in full in
    // m_Errors.
    if (m_Log.size() > 12) m_Log.erase(m_Log.begin());
    if (level != Log::Level::Error) return;
    m_Errors.emplace_back(text);
    bool expected = std::ranges::any_of(ExpectedErrors(), [&](auto& part) { return text.find(part) != text.npos; });
    // Just remembered here; Step turns it into a failure. The first one is kept, since later
    // errors may merely follow from it.
    if (!expected && m_Unexpected.empty()) m_Unexpected = text;
}

void Play::HearSounds() {
    // Keys gather in m_Sounds until Heard takes them out.
    m_Sound = AudioSource::OnPlay().Add([this](const AudioClip& clip) { m_Sounds.push_back(clip.Key()); });
}

void Play::Run() {
    // The prefix covers "shot" and "shots". A play without pictures opens no window here.
    if (TakesPictures() && std::ranges::any_of(m_Lines, [](auto& line) { return line.command->name.starts_with("shot"); }))
        Window::OpenHidden();
    HearSounds();
    for (auto& line : m_Lines) {
        // A restart may directly follow a quit. With any other line next, the play ends here
        // without a failure.
        if (Frame::Quits() && line.command->name != "restart") return; // the window was closed
        Run(line);
    }
}

void Play::Improvise(const std::string& text) {
    std::ofstream(m_File, std::ios::app) << text << '\n'; // first: it may be the last thing that the process does
    // Numbers go on from the end of the file, so a failure names the line that was just appended.
    if (auto line = Read(++m_LineCount, text)) Run(*line);
}

void Play::Run(const Line& line) {
    // Logged before it runs, so that the log lines in a failure show which command they followed.
    Log::Info("{}: {}", line.number, line.text);
    try {
        line.command->run(*this, line.words);
    } catch (const std::exception& error) {
        // Wraps the command's own message with the file, the line and the log. The outer Fail is
        // thrown from within the handler and so leaves this method.
        Fail(fmt::format("{}:{}: {}\n  {}\n  the last lines of the log:\n    {}", //
                         m_File.string(), line.number, line.text, error.what(), fmt::join(m_Log, "\n    ")));
    }
}

int Play::Run(const std::string& file) {
    try {
        Play play(file);
        play.Run();
        return 0;
    } catch (const std::exception& error) {
        // By now the play has been destroyed, and its listener with it, but the screen still shows
        // the state at the failure. "plays/shop.txt" gives shop-failed.png in the folder for
        // temporary files, whatever PICTURES says; the path is printed only if the file could be
        // written.
        auto shot = std::filesystem::temp_directory_path() / (std::filesystem::path(file).stem().string() + "-failed.png");
        bool shown = Screen::Shoot().WritePng(shot);
        fmt::print(stderr, "{}\n{}", error.what(), shown ? "  how it looked: " + shot.string() + "\n" : "");
        return 1;
    }
}

bool Play::Shoot(const std::string& file) { return !TakesPictures() || Screen::Shoot().WritePng(file); }

void Play::Step() {
    Keep<PlayFrame>().take();
    // Checked after each step, so that an error fails the command during which the frame ran and
    // not some later one.
    if (!m_Unexpected.empty()) Fail("an error in the log: " + m_Unexpected);
}

void Play::Wait(float seconds) {
    // The condition is never met, so this runs until the time is up, or stops sooner when the game
    // quits.
    WaitFor([] { return false; }, seconds);
}

// Asks the condition before the first frame, so what already holds costs no time, and once more
// after the last. The small allowance absorbs rounding: with frames of 0.1 seconds as floats,
// three of them fall a hair short of 0.3, and without it a fourth would run.
bool Play::WaitFor(const std::function<bool()>& condition, float seconds) {
    // The frames' own time: on the real clock the game falls behind when they are slow.
    for (double left = seconds - 1e-6; !condition(); Step(), left -= Time::UnscaledDelta())
        if (left <= 0 || Frame::Quits()) return false;
    return true;
}

float Play::Number(const std::string& word) {
    float number = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word must be a number: "2.5" passes, "3s" doesn't.
    if (error != std::errc() || end != word.data() + word.size()) Fail("\"" + word + "\" is no number");
    return number;
}

// ---------------------------------------------------------------- nodes

namespace {

// What one sees of a node, and through which camera.
struct Visible {
    // Null stands for a node that can't be seen; part then means nothing.
    Camera* camera = nullptr;
    Box part;
    explicit operator bool() const { return camera; }
};

Visible VisiblePart(const Node& node) {
    Box part;
    // A node with a rectangle is measured by it, others by their renderer; with neither there is
    // nothing to see.
    if (node.HasRect()) part = node.WorldArea();
    else if (auto* renderer = node.FindIn<Renderer>()) part = renderer->WorldBox();
    else return {};
    // Keeps the overlap: 0 to 10 cut by 4 to 20 leaves 4 to 10. Cut by 12 to 20 it leaves 12 to
    // 10, and a minimum that isn't below its maximum counts as unseen further down.
    auto cut = [&](const Box& by) { part = {glm::max(part.min, by.min), glm::min(part.max, by.max)}; };
    // Starts at the node itself, so its own mask cuts it too.
    for (const Node* above = &node; above; above = above->Parent())
        if (auto* mask = above->Get<Mask>(); mask && mask->Running()) cut(above->WorldArea());
    for (Camera* camera : Camera::All()) {
        // The first camera that shows the node's layer decides; when the node lies outside its
        // view, no other camera is tried.
        if (!camera->Shows(node.GetLayer())) continue;
        cut(camera->View());
        if (part.min.x < part.max.x && part.min.y < part.max.y) return {camera, part};
        return {};
    }
    return {};
}

// Compares whole names from the last one upwards: "Shop/Buy" fits Menu/Shop/Buy but not
// Workshop/Buy. When the tree ends before the path does, it doesn't fit.
bool EndsWith(const Node* node, std::string_view path) {
    while (node) {
        std::size_t slash = path.rfind('/');
        if (node->Name() != path.substr(slash + 1)) return false; // npos + 1 is 0
        if (slash == path.npos) return true;
        path = path.substr(0, slash);
        node = node->Parent();
    }
    return false;
}

} // namespace

Node* Play::Find(std::string_view path) const {
    Node* best = nullptr;
    auto visit = [&](auto& self, Node& node) -> void {
        // Leaves out the whole branch, so nothing below an inactive node is found.
        if (!node.ActiveInTree()) return;
        // Several nodes may fit the path; the one that lies over the others wins, as a finger
        // would meet it first.
        if (EndsWith(&node, path) && (!best || EventSystem::LiesOver(node, *best))) best = &node;
        for (auto& child : node.Children()) self(self, *child);
    };
    for (auto& root : Scene::Roots()) visit(visit, *root);
    return best;
}

Node* Play::Get(std::string_view path) const {
    Node* node = Find(path);
    if (!node) Fail(fmt::format("no active node \"{}\"", path));
    return node;
}

void Play::Touch(std::string_view path, float seconds) {
    glm::vec2 point{0};
    std::string found;
    // Looks once a frame for up to 3 seconds. Each look leaves its reason in found, so that a
    // failure tells what stood in the way last.
    bool free = WaitFor(
        [&] { // until it has come to rest and nothing blocks it any more
            Node* node = Find(path);
            Visible seen = node ? VisiblePart(*node) : Visible();
            if (!node) found = fmt::format("no active node \"{}\"", path);
            else if (!seen) found = node->Path() + " isn't on the screen";
            if (!seen) return false;
            // The centre of the visible part, so a node half hidden by a mask is touched where it
            // shows. The former point is kept to compare: the node is at rest when two looks in a
            // row give the same one.
            glm::vec2 before = std::exchange(point, seen.camera->ToScreen(seen.part.Centre()));
            Node* hit = EventSystem::HitTest(point).node.Get();
            // The path may name a part that takes no touches itself, such as a label. Then a hit
            // below the node that handles the press or the click for it counts as well.
            Node* taker = Events::GetEventHandler<PointerDownHandler>(node);
            if (!taker) taker = Events::GetEventHandler<PointerClickHandler>(node);
            bool reached = hit && (hit->IsBelow(node) || (taker && hit->IsBelow(taker)));
            found = hit ? hit->Path() + " lies on top of " + node->Path() : node->Path() + " can't be touched";
            return reached && point == before;
        },
        3);
    // Nothing has been sent yet at this point, so a failed touch leaves no finger down.
    if (!free) Fail(found);
    Input::SendTouch(0, Touch::Phase::Began, point);
    // The finger stays down for this long, which is what makes a hold out of a tap.
    Wait(seconds);
    Input::SendTouch(0, Touch::Phase::Ended, point);
    Wait(0.25f); // nobody taps faster
}

bool Play::SawError(std::string_view part) const {
    // Leaves the errors where they are, so the same one can be asked for again, unlike a sound.
    return std::ranges::any_of(m_Errors, [&](auto& error) { return error.find(part) != error.npos; });
}

bool Play::Heard(std::string_view sound) {
    // Takes out every key with this ending: after two clicks and a coin, asking for "click" is
    // true once and leaves the coin; asking again is false until the next click.
    return std::erase_if(m_Sounds, [&](auto& key) { return key.ends_with(sound); }) > 0;
}

// ---------------------------------------------------------------- commands

static const PlayPlace pages([](auto& play, auto& words) {
    auto* page = GalleryPage::Find(words[0]);
    // False passes the question on to the next place; a page that is known but doesn't open fails
    // the play instead.
    if (!page) return false;
    // A page expects an empty scene to fill.
    Scene::Clear();
    Task<> opened = page->open();
    if (!play.WaitFor([&] { return opened.Done(); }, 10)) Play::Fail("it didn't open");
    return true;
});

static const PlayCommand open("open", "PLACE", "a page of the gallery, or what other rooms know", [](auto& play, auto& words) {
    // Places are asked in the order of their registration, and the first that says yes ends the
    // search.
    if (std::ranges::none_of(Places(), [&](auto* place) { return place->open(play, words); })) Play::Fail("no place \"" + words[0] + "\"");
    play.Wait(0.3f); // one looks before one taps
});

static const PlayCommand tap("tap", "PATH", "taps the active node whose path ends so",
                             [](auto& play, auto& words) { play.Touch(words[0]); });

static const PlayCommand hold("hold", "PATH SECONDS", "keeps a finger on it",
                              [](auto& play, auto& words) { play.Touch(words[0], Play::Number(words[1])); });

static const PlayCommand drag("drag", "X,Y X,Y [SECONDS]", "a finger from one point of the screen to another", [](auto& play, auto& words) {
    glm::vec2 from = Point(words[0]), to = Point(words[1]);
    float seconds = words.size() > 2 ? Play::Number(words[2]) : 0.2f;
    // Rounded to the nearest frame, with one at least: a FixedStep of 0.02 would make 10 moves of
    // 0.2 seconds.
    int frames = std::max(1, int(seconds / Time::FixedStep + 0.5f));
    Input::SendTouch(0, Touch::Phase::Began, from);
    for (int i = 1; i <= frames; ++i) {
        // A frame passes between any two touches sent, so the game sees the finger come down
        // before it moves, and sees it at the end point before it is lifted.
        play.Step();
        Input::SendTouch(0, Touch::Phase::Moved, glm::mix(from, to, float(i) / frames));
    }
    play.Step();
    Input::SendTouch(0, Touch::Phase::Ended, to);
    play.Step();
});

static const PlayCommand touch("touch", "X,Y [X,Y]", "a finger on each point in the same frame, whatever lies there",
                               [](auto& play, auto& words) {
                                   // Fingers are numbered by the order of the words, the same in
                                   // both rounds, so that each Ended belongs to its Began. The
                                   // step comes after the inner loop, which puts the fingers into
                                   // one frame.
                                   for (auto phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
                                       for (int finger = 0; auto& word : words) Input::SendTouch(finger++, phase, Point(word));
                                       play.Step();
                                   }
                               });

static const PlayCommand thumb("thumb", "down|up X,Y", "one more finger, which stays while the play goes on", [](auto& play, auto& words) {
    // Apart from finger 0 of tap, hold and drag, so these can go on while the thumb is down. The
    // touch command would reach this number only with a tenth point.
    constexpr int Thumb = 9;
    Input::SendTouch(Thumb, words[0] == "down" ? Touch::Phase::Began : Touch::Phase::Ended, Point(words[1]));
    play.Step();
});

static const PlayCommand letters("letters", "TEXT", "are typed, wherever they go", [](auto& play, auto& words) {
    Input::SendText(words[0]);
    play.Step();
});

static const PlayCommand key("key", "NAME", "presses and releases a key: back, enter ...", [](auto& play, auto& words) {
    auto found = ParseEnum<Key>(words[0]);
    if (!found) Play::Fail("no key \"" + words[0] + "\"");
    // Down and up go into separate frames, so that the game can see the key held.
    Input::SendKey(*found, true);
    play.Step();
    Input::SendKey(*found, false);
    play.Step();
    play.Step();
});

static const PlayCommand type("type", "PATH TEXT", "writes into a text box", [](auto& play, auto& words) {
    // The tap comes first, to bring the typing into this box; Enter then finishes the entry.
    play.Touch(words[0]);
    Input::SendText(words[1]);
    play.Step();
    Input::SendKey(Key::Enter, true);
    play.Step();
    Input::SendKey(Key::Enter, false);
    play.Step();
});

static const PlayCommand retype("retype", "PATH TEXT", "the same, in place of what stands there", [](auto& play, auto& words) {
    // Get fails at once when the node isn't there, whereas the tap within type would wait for it.
    auto* box = play.Get(words[0])->template Get<TextBox>();
    if (!box) Play::Fail("it is no text box");
    box->SetText("");
    // Runs the command above with the same words, so both type in the same way.
    type.run(play, words);
});

static const PlayCommand wait("wait", "SECONDS", "of game time", [](auto& play, auto& words) { play.Wait(Play::Number(words[0])); });

static const PlayCommand until("until", "PATH [SECONDS]", "waits for an active node, 10 seconds at most", [](auto& play, auto& words) {
    float seconds = words.size() > 1 ? Play::Number(words[1]) : 10;
    // A node that is there already passes without a frame.
    if (!play.WaitFor([&] { return play.Find(words[0]); }, seconds)) Play::Fail(fmt::format("it didn't come within {} seconds", seconds));
});

static const PlayCommand untilGone("until gone", "PATH [SECONDS]", "waits for its end", [](auto& play, auto& words) {
    float seconds = words.size() > 1 ? Play::Number(words[1]) : 10;
    // Find sees active nodes only, so one that was merely switched off counts as gone.
    if (!play.WaitFor([&] { return !play.Find(words[0]); }, seconds)) Play::Fail(fmt::format("it's still there after {} seconds", seconds));
});

static const PlayCommand expectText("expect text", "PATH TEXT", "the node shows this text", [](auto& play, auto& words) {
    Node* node = play.Get(words[0]);
    auto* text = node->FindIn<Text>();
    auto* inWorld = node->FindIn<TextRenderer>();
    if (!text && !inWorld) Play::Fail("it has no text");
    const std::string& shown = text ? text->m_Text : inWorld->m_Text;
    // Compared exactly and at once, without waiting; text that is still to change needs a wait or
    // an until before it. When the node has both kinds of text, Text wins over TextRenderer.
    if (shown != words[1]) Play::Fail("it shows \"" + shown + "\"");
});

static const PlayCommand expectNode("expect node", "PATH", "there is such an active node",
                                    [](auto& play, auto& words) { play.Get(words[0]); });

static const PlayCommand expectGone("expect gone", "PATH", "there is none", [](auto& play, auto& words) {
    if (Node* node = play.Find(words[0])) Play::Fail(node->Path() + " is there");
});

static const PlayCommand expectApart("expect apart", "PATH PATH…", "none of these lies on another", [](auto& play, auto& words) {
    for (auto& one : words)
        for (auto& other : words)
            if (&one != &other && play.Get(one)->WorldArea().Touches(play.Get(other)->WorldArea())) Play::Fail(one + " lies on " + other);
});

static const PlayCommand expectSound("expect sound", "NAME", "it was played since the last question for it", [](auto& play, auto& words) {
    // A sound that was heard is used up, so the list in the message holds what no question has
    // claimed yet.
    if (!play.Heard(words[0])) Play::Fail(fmt::format("it wasn't played, but these: {}", fmt::join(play.Sounds(), " ")));
});

static const PlayCommand expectError("expect error", "PART", "the log holds this error, and it doesn't fail the play",
                                     [](auto& play, auto& words) {
                                         // The error must have come by now. That it doesn't fail
                                         // the play is settled elsewhere, by ExpectedErrors, which
                                         // finds this line from the start.
                                         if (!play.SawError(words[0])) Play::Fail("no such error came");
                                     });

static const PlayCommand screen("screen", "WIDTHxHEIGHT [SIDE] [NOTCH]", "its size, and a notch: which side, how far in",
                                [](auto& play, auto& words) {
                                    std::size_t x = words[0].find('x');
                                    if (x == words[0].npos) Play::Fail("\"" + words[0] + "\" is no size such as 2400x1080");
                                    Screen::SetSize({Play::Number(words[0].substr(0, x)), Play::Number(words[0].substr(x + 1))});
                                    // Any other word for the side, or none, means left.
                                    bool right = words.size() > 1 && words[1] == "right";
                                    Screen::SetOrientation(right ? Screen::Orientation::LandscapeRight
                                                                 : Screen::Orientation::LandscapeLeft);
                                    // Without a third word the notch is set to 0, so a new size
                                    // also clears the notch of an earlier one.
                                    Screen::SetNotch(words.size() > 2 ? Play::Number(words[2]) : 0);
                                    play.Step();
                                    play.Step();
                                });

static const PlayCommand shot("shot", "FILE", "writes a picture of the screen", [](auto&, auto& words) {
    if (!Play::Shoot(words[0])) Play::Fail("it can't be written");
});

static const PlayCommand shots("shots", "NAME", "writes NAME-phone.png, -long.png and -tablet.png", [](auto& play, auto& words) {
    // Two frames pass at the new size before a picture is taken.
    auto become = [&](glm::ivec2 size) { Screen::SetSize(size), play.Step(), play.Step(); };
    const glm::ivec2 before = Screen::Size();
    for (auto [name, size] : {std::pair("phone", glm::ivec2(1920, 1080)), {"long", {2400, 1080}}, {"tablet", {1024, 768}}}) {
        become(size);
        if (!Play::Shoot(fmt::format("{}-{}.png", words[0], name))) Play::Fail("it can't be written");
    }
    // The old size has to come back, since points in later lines are measured from the height of
    // the screen.
    become(before);
});
