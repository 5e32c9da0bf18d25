/*
 * Tests and grows boxes along the axes and converts a float colour to bytes. A box is held by
 * centre and half size, so the tests compare distances between centres, while growing goes through
 * the low and high corners and back.
 */
#include "engine/math/Shapes.h"

#include "engine/math/Color.h"

namespace engine {

bool Bounds::Contains(const Vector3& p) const {
    const Vector3 d = p - center;
    return std::fabs(d.x) <= extents.x && std::fabs(d.y) <= extents.y && std::fabs(d.z) <= extents.z;
}

bool Bounds::Overlaps(const Bounds& o) const {
    const Vector3 d = o.center - center, reach = extents + o.extents;
    return std::fabs(d.x) <= reach.x && std::fabs(d.y) <= reach.y && std::fabs(d.z) <= reach.z;
}

Vector3 Bounds::Nearest(const Vector3& p) const {
    const Vector3 low = Low(), high = High();
    return {Clamp(p.x, low.x, high.x), Clamp(p.y, low.y, high.y), Clamp(p.z, low.z, high.z)};
}

// A default Bounds is a point at the origin, so growing from it keeps the origin inside; start
// from the first point instead.
void Bounds::Include(const Vector3& p) {
    const Vector3 low = Low(), high = High();
    *this = Between({std::fmin(low.x, p.x), std::fmin(low.y, p.y), std::fmin(low.z, p.z)},
                    {std::fmax(high.x, p.x), std::fmax(high.y, p.y), std::fmax(high.z, p.z)});
}

void Bounds::Include(const Bounds& o) {
    Include(o.Low());
    Include(o.High());
}

Color32::Color32(const Color& color) {
    // Adding 0.5 rounds to the nearest: 0.5 becomes 127.5 + 0.5 = 128.
    const auto byte = [](float value) { return uint8_t(Clamp01(value) * 255 + 0.5f); };
    *this = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

}  // namespace engine
