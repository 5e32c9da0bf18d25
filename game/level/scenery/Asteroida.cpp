/*
 * Gives a rock one random spin, either in OnStart or when the run starts.
 */
#include "game/level/scenery/Asteroida.h"

#include "engine/math/Random.h"
#include "game/level/RunStart.h"

using namespace engine;

void Asteroida::OnStart() {
    playOnStart ? HandleGameplayStart() : AtRunStart(this, &Asteroida::HandleGameplayStart);
}

void Asteroida::HandleGameplayStart() {
    Vector3 torque;
    for (int axis = 0; axis < 3; ++axis) torque[axis] = Random::Shared().Range(minTorque, maxTorque);
    // VelocityChange leaves mass out, so the range means the same for light and heavy rocks.
    // Without a body nothing happens.
    if (auto* rock = Get<Body>()) rock->AddTorque(torque, ForceMode::VelocityChange);
}

DESCRIBE(Asteroida, Component) {
    FIELDS(minTorque, maxTorque, playOnStart);
}
