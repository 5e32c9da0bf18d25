/*
 * Moves a gate in each physics step towards the height at which the rider, flying as a ragdoll,
 * will cross its depth. The forecast starts anew from his present place and speed, so a bounce on
 * the way is corrected in the next step. The nearest announcing gate also raises its event, once.
 */
#include "game/characters/ragdoll/RisesToRider.h"

#include "engine/core/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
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
    // The floor of 1 keeps the division finite when he hardly moves forwards.
    const float way = place.z - from.z, time = way / std::max(velocity.z, 1.0f);
    if (way < 0 || time > sight) return;
    if (time < callSeconds && !hasCalled && IsNext(from.z)) {
        hasCalled = true;
        OnComingEvent.Raise();
    }
    // From height 10, at 5 up and gravity -10, he is at 10 + 10 - 20 = 0 after 2 seconds.
    const float height = from.y + velocity.y * time + gravity.y * time * time / 2;
    const float wanted = foot + Clamp(height - middle - foot, 0.0f, highest);
    place.y = MoveToward(place.y, wanted, fastest * Clock::StepTime());
    Host()->SetPosition(place);
}

/// One order at a time.
bool RisesToRider::IsNext(float riderPlace) const {
    const float place = Position().z;
    return std::ranges::none_of(FindAll<RisesToRider>(), [&](const RisesToRider* other) {
        const float there = other->Position().z;
        return other->callSeconds > 0 && there > riderPlace && there < place;
    });
}

DESCRIBE(RisesToRider, Component) {
    FIELDS(middle, highest, sight, fastest, callSeconds, OnComingEvent);
}
