#include "foundation/scene/YmGameUtil.h"

#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "foundation/scene/YmSnapShotUtil.h"

namespace {

bool FirstTouchIs(Touch::Phase phase) { return !Input::Touches().empty() && Input::Touches()[0].phase == phase; }

// What the node and its active descendants show, as if it stood at the origin, upright and unscaled.
std::optional<Bounds> ShownBy(const Node& node, const Affine& place) {
    std::optional<Bounds> all;
    for (auto& component : node.Components())
        if (auto* renderer = As<Renderer>(component.Raw()); renderer && component) {
            Box box = place.Around(renderer->Area());
            all = Bounds::Join(all, Bounds::Between({box.min, place.z}, {box.max, place.z}));
        }
    for (auto& child : node.Children())
        if (child->ActiveSelf()) {
            auto below = ShownBy(*child, place * Affine::Make(child->Position(), child->Angle(), child->Scale()));
            if (below) all = Bounds::Join(all, *below);
        }
    return all;
}

} // namespace

bool YmGameUtil::IsTouchDown() const { return FirstTouchIs(Touch::Phase::Began) || Input::MouseDown(); }
bool YmGameUtil::IsTouchMove() const { return FirstTouchIs(Touch::Phase::Moved); }
bool YmGameUtil::IsTouchUp() const { return FirstTouchIs(Touch::Phase::Ended) || Input::MouseUp(); }
bool YmGameUtil::IsPointerOverGameObject() const {
    auto* module = EventSystem::Get().Module();
    return module && module->OverInterface();
}
bool YmGameUtil::IsScreenAbove18x9() const { return float(Screen::Size().y) / Screen::Size().x >= 2; }

std::int32_t YmGameUtil::GetTickCountFromSystemStartup() const { return Time::Milliseconds(); }
std::int64_t YmGameUtil::CurrentTimeStampSeconds() const { return CurrentTimeStamp() / 1000; }
std::int64_t YmGameUtil::CurrentTimeStamp() const { return std::int64_t(std::floor(Time::ClockUtc().ToUnix() * 1000)); }
std::int64_t YmGameUtil::CurrentDayTimeStamp() const { return std::llround(Time::Clock().Date().ToUnix() * 1000); }

glm::vec3 YmGameUtil::GetTransformCenterV3(const Node& parent) const {
    auto shown = ShownBy(parent, Affine());
    return parent.WorldPosition() + (shown ? shown->centre : glm::vec3(0));
}

void YmGameUtil::GetTransformCenter(Node& parent) const {
    glm::vec3 away = GetTransformCenterV3(parent) - parent.WorldPosition();
    for (auto& child : parent.Children()) child->SetWorldPosition(child->WorldPosition() - away);
    parent.SetWorldPosition(parent.WorldPosition() + away);
}

Bounds YmGameUtil::GetBoundsOfObject(const Node& targetObject) {
    std::optional<Bounds> all;
    for (auto* renderer : targetObject.FindAllIn<Renderer>(Search::All)) {
        Box box = renderer->WorldBox();
        float depth = renderer->GetNode()->WorldPosition().z;
        all = Bounds::Join(all, Bounds::Between({box.min, depth}, {box.max, depth}));
    }
    return all.value_or(Bounds{targetObject.WorldPosition(), glm::vec3(0)});
}

bool YmGameUtil::SnapShotToFile(const Camera& targetCamera, const Node& targetObject, const std::string& filePath) {
    return YmSnapShotUtil::SnapShotToFile(targetCamera, targetObject, filePath);
}

std::string YmGameUtil::ReadFileData(const std::string& filePath) {
    auto data = Files::Read(filePath);
    if (!data) throw std::runtime_error(fmt::format("can't read {}", filePath));
    return std::move(*data);
}
