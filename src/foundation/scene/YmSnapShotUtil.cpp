#include "foundation/scene/YmSnapShotUtil.h"

#include "engine/core/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/Node.h"
#include "foundation/scene/YmGameUtil.h"

bool YmSnapShotUtil::SnapShotToFile(const Camera& targetCamera, const Node& targetObject, const std::string& filePath,
                                    const std::vector<const Renderer*>& cullingBoxRenders) {
    std::optional<Bounds> frame;
    for (auto* renderer : targetObject.FindAllIn<Renderer>()) {
        if (std::ranges::count(cullingBoxRenders, renderer)) continue;
        Box box = renderer->WorldBox();
        frame = Bounds::Join(frame, Bounds::Between({box.min, 0}, {box.max, 0}));
    }
    Box world = frame ? Box{frame->Min(), frame->Max()} : Box();
    glm::ivec2 size(world.Size() * float(DesiredHeight) + 0.01f); // far from 0, sizes come out a little short
    if (size.x <= 0 || size.y <= 0) {
        Log::Warning("no snapshot of {}: it shows nothing", targetObject.Path());
        return false;
    }
    return targetCamera.Shoot(world, size, &targetObject).WritePng(filePath);
}

std::string YmSnapShotUtil::ReadFileData(const std::string& filePath) { return YmGameUtil::ReadFileData(filePath); }
