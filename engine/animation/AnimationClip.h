#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Values.h"
#include "engine/math/Curve.h"

namespace engine {

class SceneObject;
struct ClipMotion;

/// What happens at the ends of a clip. `Default` leaves the choice to whoever holds the clip.
enum class WrapMode { Default, Once, Loop, PingPong, ClampForever };

/// One value of one object over time.
struct ClipTrack {
    std::string path;   ///< names of children, "Body/Wheel"; empty: the posed object itself
    std::string value;  ///< position, rotation (Euler degrees), scale, active, or a number field: Light.intensity
    std::vector<std::vector<float>> keys;  ///< time, then the value's numbers
    bool linear = false;                   ///< straight between the keys, else smooth through them
    Curve curve;                           ///< in place of keys, for single numbers
};

class AnimationClip;
/// What operations called by a clip may take as their argument.
struct ClipEvent {
    Ref<AnimationClip> clip;
    float weight = 1;
};

/// An operation that is called when playing time passes a point of the clip.
struct ClipCall {
    float at = 0;  ///< seconds
    std::string call;
    Value with;  ///< a constant to pass in place of the ClipEvent

    /// Calls it on every component of the object that has it; false when none has.
    bool Run(SceneObject& object, const ClipEvent& event) const;
};

/// Poses of an object and its children over time. A clip without tracks keeps time.
class AnimationClip final : public Asset {
public:
    float length = 0;  ///< seconds
    WrapMode wrap = WrapMode::Once;
    float frameRate = 60;
    std::vector<ClipTrack> tracks;
    std::vector<ClipCall> events;

    AnimationClip();
    AnimationClip(std::string name, float length, WrapMode wrap = WrapMode::Once);
    ~AnimationClip() override;

    /// Poses the object and its children at once, whatever plays there, and raises no events.
    /// Cheap enough to be called thousands of times in a row.
    void Sample(SceneObject* object, float time);

    /// For players: the tracks in their quick form, and playing time brought into the clip.
    ClipMotion& Motion();
    static float WrapTime(double time, float length, WrapMode wrap);

private:
    std::unique_ptr<ClipMotion> motion;
};

}  // namespace engine
