#include "engine/scene/Affine.h"

#include "engine/scene/Rect.h"

#include <cmath>
#include <numbers>

Affine Affine::Make(glm::vec3 position, float degrees, glm::vec3 scale) {
    Affine m;
    float sine = 0, cosine = 1;
    if (degrees != 0) {
        float turn = degrees * std::numbers::pi_v<float> / 180;
        sine = std::sin(turn), cosine = std::cos(turn);
    }
    m.a = cosine * scale.x, m.b = sine * scale.x;
    m.c = -sine * scale.y, m.d = cosine * scale.y;
    m.tx = position.x, m.ty = position.y;
    m.z = position.z, m.depthScale = scale.z;
    return m;
}

Affine Affine::operator*(const Affine& inner) const {
    Affine m;
    m.a = a * inner.a + c * inner.b, m.b = b * inner.a + d * inner.b;
    m.c = a * inner.c + c * inner.d, m.d = b * inner.c + d * inner.d;
    glm::vec2 origin = *this * glm::vec2(inner.tx, inner.ty);
    m.tx = origin.x, m.ty = origin.y;
    m.z = z + depthScale * inner.z, m.depthScale = depthScale * inner.depthScale;
    return m;
}

Affine Affine::Inverse() const {
    Affine m;
    float area = a * d - b * c;
    float over = std::abs(area) < 1e-12f ? 0 : 1 / area; // flat: everything goes to 0
    m.a = d * over, m.b = -b * over, m.c = -c * over, m.d = a * over;
    m.tx = -(m.a * tx + m.c * ty), m.ty = -(m.b * tx + m.d * ty);
    m.depthScale = depthScale == 0 ? 0 : 1 / depthScale;
    m.z = -z * m.depthScale;
    return m;
}

Box Affine::Around(const Box& area) const {
    glm::vec2 middle = *this * area.Centre(), half = area.Size() * 0.5f;
    glm::vec2 reach{std::abs(a) * half.x + std::abs(c) * half.y, std::abs(b) * half.x + std::abs(d) * half.y};
    return {middle - reach, middle + reach};
}

float Affine::Degrees() const { return std::atan2(b, a) * 180 / std::numbers::pi_v<float>; }
