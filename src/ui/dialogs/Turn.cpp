/*
 * Lines up what wants to open by itself. A Turn puts its state into one of two lists, which hold
 * it weakly, so it drops out once its last copy is gone. Comes waits until HasCome agrees or the
 * place has ended, and a watch on each frame ends all turns when one step holds the input too
 * long.
 */
#include "ui/dialogs/Turn.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"

static constexpr float LongestHold = 30; // seconds that one step may take without a screen

static bool SomethingStands() { return YmUIDialogManager::IsAnyDialogShow() || StandsAlone::Any(); }

static std::vector<StandsAlone*>& AllAlone() {
    static std::vector<StandsAlone*> all;
    return all;
}
StandsAlone::StandsAlone() { AllAlone().push_back(this); }
StandsAlone::~StandsAlone() { std::erase(AllAlone(), this); }
bool StandsAlone::Any() {
    // The cast goes sideways from one base to the other, so whatever derives from StandsAlone must
    // be a Component too.
    return std::ranges::any_of(AllAlone(), [](StandsAlone* one) {
        auto* component = dynamic_cast<Component*>(one);
        return component->Alive() && component->GetNode()->ActiveInTree();
    });
}

struct Turn::Lists {
    std::vector<std::weak_ptr<State>> of[2];
    float held = 0;
    Subscription watch = Frame::On(Frame::Phase::Update, [this] { Watch(); });

    // Whatever a step waits for, the player gets on.
    void Watch() {
        if (Lifecycle::Paused()) return; // the phone shows something
        // Any frame in which nothing holds sets the time back to 0.
        held = Holds() ? held + Time::UnscaledDelta() : 0;
        if (held < LongestHold) return;
        Log::Error("a step shows nothing for {} seconds: all turns end", LongestHold);
        for (Over over : {Nothing, Dialogs})
            for (auto& turn : Asked(over)) turn->placeEnded = true;
    }
};

Turn::Turn(Over over) : m_State(std::make_shared<State>()), m_Over(over) { Instances::Of<Lists>().of[over].push_back(m_State); }

std::vector<std::shared_ptr<Turn::State>> Turn::Asked(Over over) {
    std::vector<std::shared_ptr<State>> lasting;
    auto& all = Instances::Of<Lists>().of[over];
    // Ended and expired turns are removed here, on each request. The shared pointers returned keep
    // the rest alive while the caller walks them.
    std::erase_if(all, [](auto& turn) { return turn.expired() || turn.lock()->placeEnded; });
    for (auto& turn : all) lasting.push_back(turn.lock());
    return lasting;
}

Task<bool> Turn::Comes() const {
    // The copy keeps the state alive during the wait, even if the caller's Turn goes.
    Turn turn = *this;
    turn.m_State->rests = false;
    // placeEnded is tested first: HasCome relies on its own state still being listed, and Asked
    // removes ended ones.
    co_await Until([&] { return turn.m_State->placeEnded || turn.HasCome(); });
    Instances::Of<Lists>().held = 0; // the next step begins
    co_return !turn.m_State->placeEnded;
}

bool Turn::HasCome() const {
    auto rewards = Asked(Dialogs);
    if (m_Over == Nothing)
        return Asked(Nothing)[0] == m_State && rewards.empty() && !SomethingStands() && !YmUIDialogManager::Changes() &&
               !Scene::Find<EscapeBlocker>();
    // One that lies hidden below another dialog lets the next one pass: that dialog may be waiting for it.
    auto passes = [](auto& other) { return other->dialog && other->dialog->State() == YmUIDialogState::OnHide; };
    // Finds the first reward that doesn't pass. With A hidden and B behind it, B skips A and finds
    // itself, so it comes.
    return *std::ranges::find_if_not(rewards, [&](auto& other) { return other != m_State && passes(other); }) == m_State;
}

void Turn::LeavePlace() {
    for (auto& turn : Asked(Nothing)) turn->placeEnded = true;
}

bool Turn::Holds() {
    const auto turns = Asked(Nothing);
    return !turns.empty() && !turns[0]->rests && !SomethingStands(); // the others wait for the first
}
