/*
 * Picks the winner's platform by its perfect swaps, then raises the flags it passes, one per
 * update at most, until it has nearly stopped.
 */
#include "game/racing/match/ChunkFinish.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/racing/match/CarType.h"

using namespace engine;

void ChunkFinish::OnCreate() {
    SceneSingleton::OnCreate();
    // Off until EnableChunk names a winner, which OnUpdate needs.
    SetEnabled(false);
}

void ChunkFinish::EnableChunk(CarType* carType, int multiplier) {
    winner = carType;
    // With 5 platforms, 3 gives the third and 9 the last.
    targetPos = platforms.at(Clamp(multiplier - 1, 0, int(platforms.size()) - 1))->Position();
    currentFlagIndex = 0;
    SetEnabled(true);
}

bool ChunkFinish::CheckPosition() const {
    constexpr float BrakingDistance = 10;  // metres
    return winner->WorldPosition().x < targetPos.x - BrakingDistance;
}

void ChunkFinish::OnUpdate() {
    if (winner->Velocity <= 0.05f) return SetEnabled(false);
    if (currentFlagIndex >= flagAnims.size()) return;
    AnimatedObject& flag = *flagAnims[currentFlagIndex];
    if (winner->WorldPosition().x <= flag.Position().x) return;
    flag.Enable();
    ++currentFlagIndex;
}

DESCRIBE(ChunkFinish, Component) {
    FIELDS(platforms, flagAnims);
}
