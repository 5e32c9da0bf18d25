#pragma once
#include <array>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/math/Quaternion.h"

namespace engine {

class ValueType;

/// One value of one object that clips write. Valid until objects are made, moved or destroyed.
struct PoseTarget {
    enum class Kind { Position, Rotation, Scale, Active, Number };

    Kind kind = Kind::Position;
    SceneObject* object = nullptr;
    void* field = nullptr;            ///< of a number
    const ValueType* type = nullptr;  ///< of that field

    bool operator==(const PoseTarget&) const = default;
    void Write(const Vector4& value) const;
};

/// The tracks of a clip, ready to be asked for any time.
struct ClipMotion {
    struct Track {
        PoseTarget::Kind kind;
        std::string path, component, field;
        std::array<Curve, 3> curves;
        std::vector<float> times;  ///< of the turns
        std::vector<Quaternion> turns;

        explicit Track(const ClipTrack& source);
        Vector4 At(float time) const;
    };
    struct Bound {
        PoseTarget target;
        const Track* track;
    };
    using BoundTracks = std::shared_ptr<const std::vector<Bound>>;

    bool hasWarned = false;  ///< of calls that no component knows

    explicit ClipMotion(const std::vector<ClipTrack>& sources);
    /// What the tracks move on this object. Paths and fields that are not there are left out.
    BoundTracks On(SceneObject& root);

private:
    std::vector<Track> tracks;
    std::unordered_map<const SceneObject*, BoundTracks> bound;
    uint64_t boundAsOf = 0;  ///< state of the object trees
};

}  // namespace engine
