/*
 * Turns a tolerance in pixels into metres for a box, using the part of the matrix that gives the
 * divisor of the picture's size.
 */
#include "engine/render/Sight.h"

namespace engine {

Sight::Sight(const Matrix4& worldToClip, int pixelsHigh, float slack) : planes(ClipPlanes(worldToClip)) {
    const auto& m = worldToClip.m;
    ahead = {m[0][3], m[1][3], m[2][3]};
    atOrigin = m[3][3];
    const float height = Vector3(m[0][1], m[1][1], m[2][1]).Length();
    slackAtOne = 2 * slack / std::max(float(pixelsHigh) * height, 1e-6f);
}

float Sight::Slack(const Bounds& bounds) const {
    // The extent of the box along that direction is taken off, so its nearest corner decides.
    const float reach = Dot(bounds.extents, {std::fabs(ahead.x), std::fabs(ahead.y), std::fabs(ahead.z)});
    return std::max(Dot(bounds.center, ahead) + atOrigin - reach, 0.0f) * slackAtOne;
}

}  // namespace engine
