#pragma once
#include "engine/scene/Component.h"

/// A prop that spins about its own axes or swings about the world's z.
class Obstacle : public engine::Component {
public:
    enum class MoveType : int32_t { none, rotate, swing };

    MoveType moveType = MoveType::none;
    engine::Vector3 moveSpeed;  ///< of the spin, degrees per second of real time
    bool startOnGameplayStart = false;
    float swingAngle = 0;  ///< degrees to either side

    engine::Quaternion swing0, swing1, targetSwingRot;
    bool swingTo1 = false;  ///< the next end is `swing1`

    void HandleGameplayStart() { SetEnabled(true); }

    void OnStart() override;
    void OnUpdate() override;

private:
    void Swing();
};
