#pragma once
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

struct Box;

// A place in the plane: x' = a x + c y + tx, y' = b x + d y + ty. Depth is carried beside it.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    float z = 0, depthScale = 1;

    static Affine Make(glm::vec3 position, float degrees, glm::vec3 scale);
    Affine operator*(const Affine& inner) const; // inner first
    glm::vec2 operator*(glm::vec2 point) const { return {a * point.x + c * point.y + tx, b * point.x + d * point.y + ty}; }
    glm::vec3 Place(glm::vec3 point) const { return {*this * glm::vec2(point), z + depthScale * point.z}; }
    Affine Inverse() const;            // of something flat: the point it shrank to
    Box Around(const Box& area) const; // just holds the area at its place
    float Degrees() const;
};
