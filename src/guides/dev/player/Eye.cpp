#include "guides/dev/player/Eye.h"

#include "economy/booking/Booking.h"
#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "guides/dev/player/Finger.h"

namespace {

constexpr int LatestAnswer = 90, FramesBetweenLooks = 10; // frames
constexpr int MostIdle = 2;                               // a tap too soon after another is refused
constexpr std::string_view Opens = "opens: ", Over = " over ";

// What a popup may lay over itself, by how its class's name ends: its rules, its gift, the booster that a lost level lacked.
constexpr std::string_view Remarks[] = {"Rules", "Tips", "RewardDialog", "ItemBuy"};

// The active nodes and their words, without the clocks.
std::size_t Seen() {
    std::size_t hash = 0;
    auto visit = [&](auto& self, const Node& node) -> void {
        if (!node.ActiveSelf()) return;
        hash = hash * 31 + std::hash<std::string>()(node.Name());
        if (auto* text = node.Get<Text>(); text && text->m_Text.find(':') == text->m_Text.npos)
            hash += std::hash<std::string>()(text->m_Text);
        for (auto& child : node.Children()) self(self, *child);
    };
    for (auto& root : Scene::Roots()) visit(visit, *root);
    return hash;
}

} // namespace

Eye::Eye() : m_Listener(Log::Listen([this](Log::Level, std::string_view line) { Read(line); })) {}
Eye::~Eye() { Log::Unlisten(m_Listener); }

void Eye::WatchPopups() {
    m_Touched = true;
    m_EachFrame = Frame::On(Frame::Phase::Answers, [this] { Step(); });
}

void Eye::Watch() {
    WatchPopups();
    m_Awaited.clear();
    m_Booked = Booking::OnBooked().Add([this](const Receipt&) { Settle(true); });
    m_Tapped = Finger::OnTap().Add([this](const Node& node) {
        Settle(Seen() != m_Before);
        m_Awaited = node.Path(), m_Before = Seen(), m_FramesLeft = LatestAnswer;
    });
}

void Eye::Read(std::string_view line) {
    if (!line.starts_with(Opens)) return;
    line.remove_prefix(Opens.size());
    const std::size_t over = line.find(Over);
    if (std::exchange(m_Touched, false) || over == line.npos) return;
    if (std::ranges::none_of(Remarks, [&](auto end) { return line.substr(0, over).ends_with(end); })) m_Unasked = line;
}

void Eye::Step() {
    m_Touched |= !Input::Touches().empty() || Input::KeyDown(Key::Back);
    if (!m_Unasked.empty()) Log::Error("nobody asked for {}", std::exchange(m_Unasked, {}));
    if (m_Awaited.empty() || --m_FramesLeft % FramesBetweenLooks != 0) return;
    if (const bool changed = Seen() != m_Before; changed || m_FramesLeft == 0) Settle(changed);
}

void Eye::Settle(bool answered) {
    const std::string tapped = std::exchange(m_Awaited, {});
    if (answered || tapped.empty()) m_Idle.erase(tapped);
    else if (++m_Idle[tapped] > MostIdle) Log::Error("taps on {} do nothing", tapped);
}
