#pragma once
#include "engine/draw/Mesh.h"

#include <array>

class Texture;

// Triangles in pixels, joined so that the renderer is called seldom. One joins an earlier batch of its texture when it
// covers nothing that was drawn in between.
class Batches {
public:
    struct Corner { // as the library wants it
        float x, y; // from the upper left corner
        std::uint8_t r, g, b, a;
        float u, v;
    };
    struct Look {
        Texture* texture = nullptr; // none: plain colours
        bool grey = false;
        Blend blend = Blend::Normal;
        bool operator==(const Look&) const = default;
    };

    void Begin(glm::ivec2 size);
    void SetArea(const Box& area); // of a camera, in pixels from the upper left corner; all else stays untouched
    // Room for the corners and triangles of one thing within `around`. The triangles' numbers start at `first`.
    struct Room {
        Corner* corners;
        int* triangles;
        int first;
    };
    Room Add(const Look& look, const Box& around, int corners, int triangles);
    void Submit(); // to the renderer's present target
    int Count() const { return m_Count; }

private:
    static constexpr int Cells = 64; // the target's rows and columns, for the question who covers whom
    struct Batch {
        Look look;
        int area = 0;
        std::vector<Corner> corners;
        std::vector<int> triangles;
        std::array<std::uint64_t, Cells> covers;
    };
    int FirstSeen() const;              // all before it is hidden, as by the blurred screen behind a popup
    void CutSafely(Batch& batch) const; // SoftwareReadsTooFar.cpp
    std::vector<Batch> m_Batches;       // more than are in use, to keep their memory
    int m_Count = 0;
    std::vector<Box> m_Areas;
    glm::vec2 m_CellsPerPixel{0};
};
