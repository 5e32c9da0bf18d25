/*
 * Places visible wheels at the simulated wheels' positions every frame, with one rotation taken
 * from wheelToCopyRotation.
 */
#include "game/level/scenery/Trailer.h"

#include "game/level/props/KinematicRigid.h"
#include "game/level/scenery/TrailerPhysics.h"

using namespace engine;

void Trailer::OnStart() {
    for (Wheel* wheel : AllBelow<Wheel>()) {
        wheels.push_back(wheel);
        // Added even when there is no second child, so both lists keep matching indices; OnUpdate
        // skips the gaps.
        wheelsTrans.push_back(wheel->Host()->Child(1));
    }
}

void Trailer::OnUpdate() {
    const Quaternion rotation = wheelToCopyRotation->VisiblePose().rotation;
    for (size_t i = 0; i < wheels.size(); ++i)
        if (wheels[i] && wheelsTrans[i]) wheelsTrans[i]->SetPose(wheels[i]->VisiblePose().position, rotation);
}

DESCRIBE(Trailer, Component) {
    FIELDS(wheelToCopyRotation);
}
