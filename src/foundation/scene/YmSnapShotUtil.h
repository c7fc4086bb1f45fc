#pragma once
#include <string>
#include <vector>

class Camera;
class Node;
class Renderer;

// Writes what a node shows into a PNG file, without moving anything.
class YmSnapShotUtil {
public:
    static constexpr int DesiredHeight = 100; // pixels a unit

    // The renderers in `cullingBoxRenders` don't count for the frame; they are seen where they reach into it. False, and
    // a log line, when the node shows nothing or the file can't be written.
    static bool SnapShotToFile(const Camera& targetCamera, const Node& targetObject, const std::string& filePath,
                               const std::vector<const Renderer*>& cullingBoxRenders = {});
    static std::string ReadFileData(const std::string& filePath);
};
