#include "guides/dev/GuideBot.h"

#include "engine/draw/Camera.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scene.h"
#include "level/dev/LevelBot.h"

namespace {

constexpr float ReadingSeconds = 1.2f;

Node* Shown(std::string_view path) {
    Node* node = Scene::Find(fmt::format("ym_guide/{}", path));
    return node && node->ActiveInTree() ? node : nullptr;
}

const bool levelBotsFollow = (LevelBot::FollowLessons = []() -> std::shared_ptr<void> { return std::make_shared<GuideBot>(); });

} // namespace

GuideBot::GuideBot() : m_Step(Frame::On(Frame::Phase::End, [this] { Step(); })) {}

bool GuideBot::OverlayIsUp() { return Shown("BlockButton"); }

void GuideBot::Step() {
    Node *hand = Shown("guide/htarget"), *circle = Shown("guide/circle"), *words = Shown("character/character/Text");
    Node* aim = hand ? hand : circle ? circle : words;
    m_Looked = aim ? m_Looked + Time::Delta() : 0;
    if (m_Looked < ReadingSeconds) return;
    m_Looked = 0;
    const bool twice = hand && hand->FindIn<Animator>()->StateName() == "guide_hand_d";
    if (auto point = OnScreen(*aim)) Tap(*point, twice ? 2 : 1);
}

std::optional<glm::vec2> GuideBot::OnScreen(const Node& node) {
    const glm::vec2 middle = node.HasRect() ? node.WorldArea().Centre() : glm::vec2(node.WorldPosition());
    for (Camera* camera : Camera::All())
        if (camera->Shows(node.GetLayer()) && camera->View().Holds(middle)) return camera->ToScreen(middle);
    return std::nullopt;
}

void GuideBot::Tap(glm::vec2 point, int times) {
    Go([=]() -> Task<> {
        for (int i = 0; i < times; ++i) {
            Input::SendTouch(0, Touch::Phase::Began, point);
            co_await Seconds(0.06f);
            Input::SendTouch(0, Touch::Phase::Ended, point);
            co_await Seconds(0.08f);
        }
    }).Forget();
}
