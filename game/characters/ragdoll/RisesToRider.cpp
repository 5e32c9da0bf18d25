#include "game/characters/ragdoll/RisesToRider.h"

#include "engine/core/Clock.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/RagdollController.h"

using namespace engine;

void RisesToRider::OnStart() {
    foot = Position().y;
}

void RisesToRider::OnPhysicsStep() {
    const RagdollController* rider = RagdollController::Ins;
    if (!rider || !rider->physicRagdollEnabled) return;
    Vector3 place = Position();
    const Vector3 from = rider->position(), velocity = rider->velocity(), gravity = Physics::gravity;
    const float way = place.z - from.z, time = way / std::max(velocity.z, 1.0f);
    if (way < 0 || time > sight) return;
    const float height = from.y + velocity.y * time + gravity.y * time * time / 2;
    const float wanted = foot + Clamp(height - middle - foot, 0.0f, highest);
    place.y = MoveToward(place.y, wanted, fastest * Clock::StepTime());
    Host()->SetPosition(place);
}

DESCRIBE(RisesToRider, Component) {
    FIELDS(middle, highest, sight, fastest);
}
