#pragma once
#include <algorithm>

#include "engine/scene/Component.h"

/// Brings the camera down behind the player's racer as it gets faster: more of the road ahead, less of the one behind.
/// The view widens with the speed and leans into bends. Stands on the player's racer.
class SpeedView : public engine::Component {
public:
    engine::Vector3 offset{0, 3.1f, -5};  ///< of the camera from the racer at speed, metres
    float lift = 12;                      ///< degrees that it looks higher at speed
    float widening = 14;                  ///< degrees more at the highest speed
    float lean = 0.12f;                   ///< degrees for each degree per second of turning
    float highestLean = 5;                ///< degrees
    float ease = 1.6f;                    ///< share of the way per second

    engine::Vector3 flight;  ///< metres more while it flies over a gap

    /// Shakes the picture for a moment; 1 is the hardest hit.
    void Jolt(float strength) { jolt = std::max(jolt, std::min(strength, 1.0f)); }

    void OnUpdate() override;

private:
    void Begin(const class CameraMove& camera);
    void End(CameraMove& camera);
    void KeepInPicture(const CameraMove& camera, const engine::SceneObject& vehicle);

    bool isAtWork = false, flies = false;
    engine::Vector3 restingOffset;
    float restingView = 0, share = 0, roll = 0;
    float airborne = 0;  ///< 0..1
    float jolt = 0;      ///< what is left of the last hit
    float tilt = 0;      ///< degrees down after the vehicle
};
