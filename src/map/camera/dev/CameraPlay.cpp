/*
 * Adds a play command that checks where a map's camera stands, reading its ends from the camera's
 * bounds at that moment.
 */
#include "engine/dev/Play.h"
#include "engine/scene/Scene.h"
#include "map/camera/YmCameraController.h"

namespace {

// "12.5", "left", "right-2"
float Place(const YmCameraController& camera, const std::string& word) {
    // With a right bound of 13, "right-2" is read as 13 + (-2) = 11; the sign belongs to the
    // number.
    for (auto [end, x] : {std::pair<std::string, float>("left", camera.leftBound), {"right", camera.rightBound}})
        if (word.starts_with(end)) return x + (word == end ? 0 : std::stof(word.substr(end.size())));
    return Play::Number(word);
}

void ExpectCamera(Play&, const PlayWords& words) {
    constexpr float Near = 0.02f;
    auto* camera = Scene::Find<YmCameraController>();
    if (!camera) Play::Fail("no map is on the screen");
    float x = camera->GetNode()->WorldPosition().x;
    // The tolerance widens the range at both ends.
    if (x < Place(*camera, words[0]) - Near || x > Place(*camera, words[1]) + Near)
        Play::Fail(fmt::format("it stands at {:.2f}; its ends are {:.2f} and {:.2f}", x, camera->leftBound, camera->rightBound));
}

const PlayCommand expectCamera("expect camera", "FROM TO", "the map's camera stands between these x: 12.5, left, right-2", ExpectCamera);

} // namespace
