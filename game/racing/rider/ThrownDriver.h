#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/math/Vector.h"
#include "engine/scene/Component.h"

/// A driver who is thrown out of his seat when his vehicle crashes, and waves his arms.
/// The player's looks out for the crash himself; a rival's is told, and is gone soon after.
class ThrownDriver : public engine::Component {
public:
    std::string wavingClip = "Dance1";
    engine::Ref<engine::SceneObject> legs;  ///< stretched out from then on
    float mass = 30;
    float share = 0.95f;                ///< of the vehicle's velocity
    engine::Vector3 velocity{0, 2, 0};  ///< metres per second more: to the right, up and ahead
    float spin = 5;                     ///< radians per second at most

    void Throw(const engine::Vector3& vehicleVelocity);

    void OnStart() override;

private:
    void PlayerCrashed();
    engine::Routine FollowVehicle();
    engine::Routine Wave();
    void Leave();

    bool isThrown = false;
};
