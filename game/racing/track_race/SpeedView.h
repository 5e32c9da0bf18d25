#pragma once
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

    void OnUpdate() override;

private:
    void Begin(const class CameraMove& camera);
    void End(CameraMove& camera);

    bool isAtWork = false;
    engine::Vector3 restingOffset;
    float restingView = 0, share = 0, roll = 0;
};
