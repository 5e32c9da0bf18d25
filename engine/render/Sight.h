#pragma once
#include "engine/render/Camera.h"

namespace engine {

/// What a picture shows of the world, and how finely.
class Sight {
public:
    Sight() = default;
    /// `slack` is how far a surface may lie from its true place, in pixels.
    Sight(const Matrix4& worldToClip, int pixelsHigh, float slack);

    /// What stands nearer than the picture begins counts as well.
    void IncludeWhatIsBefore() { planes[4] = {{}, 1}; }
    bool Shows(const Bounds& bounds) const { return IsInside(planes, bounds); }
    /// Metres from the true place that nobody would notice anywhere in a box.
    float Slack(const Bounds& bounds) const;

private:
    std::array<Plane, 6> planes;
    Vector3 ahead;         ///< by what the size in the picture is divided: the depth, or always 1
    float atOrigin = 0;    ///< the same at the origin
    float slackAtOne = 0;  ///< metres
};

}  // namespace engine
