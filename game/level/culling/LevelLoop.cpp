/*
 * Moves a chain of level parts along and puts the foremost one back at the end once it is past the
 * flip position. When a stop condition holds, the chain slows down while the train gains speed the
 * opposite way.
 */
#include "game/level/culling/LevelLoop.h"

#include "engine/physics/Contact.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

static constexpr float FullSpeed = 100;  // metres per second

void LevelLoop::OnStart() {
    RagdollSoundController::OnRagollHitEvent.Subscribe(this, &LevelLoop::HandleRagdollHit);
}

void LevelLoop::HandleRagdollHit(const Contact& contact) {
    if (contact.other->Host()->tag == "ground1") hit = true;
}

void LevelLoop::OnUpdate() {
    if (IsFirstPartThrough()) MoveFirstPartToEnd();
    parent->Move(moveDir * (Clock::FrameTime() * speed * speedMultiplier), Space::World);
    // Each condition counts only when its flag is set, and either one is enough to begin the stop.
    if ((!stopOnHit || !hit) && (!stopOnGameplay || !GameManager::inGameplay)) return;
    SlowDown();
    trainParent->Move(-moveDir * (Clock::FrameTime() * speedTrain), Space::World);
}

bool LevelLoop::IsFirstPartThrough() const {
    if (parts.empty() || partEnds.empty()) return false;
    const Vector3 place = parts.front()->Position();
    // The direction needs a component of at least 1 either way; with (0.7, 0, 0.7) no part would
    // ever flip.
    return (moveDir.z >= 1 && place.z > flipPosition) || (moveDir.z <= -1 && place.z < -flipPosition) ||
           (moveDir.x >= 1 && place.x > flipPosition) || (moveDir.x <= -1 && place.x < -flipPosition);
}

void LevelLoop::MoveFirstPartToEnd() {
    // The place is read before the lists turn, while the last end still belongs to the last part.
    // Both lists turn together to keep their indices paired.
    parts.front()->SetPosition(partEnds.back()->Position());
    std::ranges::rotate(parts, parts.begin() + 1);
    std::ranges::rotate(partEnds, partEnds.begin() + 1);
}

void LevelLoop::SlowDown() {
    const float trainSpeed = FullSpeed * speedMultiplier;
    if (animationOnHit_v2) {
        // Halfway, at 1.5 seconds, the speed is 50. The multiplier is left out here because
        // OnUpdate applies it, whereas the train's speed has to contain it.
        speed = FullSpeed * (1 - Clamp01(time / 3));
        time += Clock::FrameTime();
        speedTrain = trainSpeed * Clamp01(time / 3);
    } else {
        // The share taken off in each frame grows with time, from nothing at first to a half at 2
        // seconds and the whole at 4.
        speed = Lerp(speed, 0, time * 0.25f);
        time += Clock::FrameTime();
        speedTrain = Lerp(speedTrain, trainSpeed, time * 0.25f);
    }
}

DESCRIBE(LevelLoop, Component) {
    FIELDS(parent, trainParent, parts, partEnds, speed, speedTrain, stopOnHit, moveDir, speedMultiplier, flipPosition,
           stopOnGameplay, animationOnHit_v2);
}
