#pragma once
#include "engine/physics/Joints.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"

class KinematicRigid;

/// A trailer on a hitch that breaks when the player's vehicle hits it.
class TrailerPhysics : public engine::Component {
public:
    engine::SceneEvent<> OnTrailerDetached;
    bool detachTrailerOnHit = true;
    engine::Ref<engine::CharacterJoint> joint;  ///< the hitch; none once it broke
    Refs<KinematicRigid> relatedKinematics;     ///< get loose with it

    void DetachTrailer();

    void OnStart() override { StartRoutine(Settle(), "Settle"); }
    void OnContactEnter(const engine::Contact& contact) override;

private:
    engine::Routine Settle();
};
