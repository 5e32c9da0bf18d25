/*
 * Plays at most one small splash per dip: hasPlayed blocks repeats while the object is at or below
 * waterPositionY and is cleared above it, which arms the next splash.
 */
#include "game/level/water/WaterSplashTrigger.h"

#include "game/core/particles/ParticleController.h"
#include "game/core/picture/QualityManager.h"

using namespace engine;

void WaterSplashTrigger::OnUpdate() {
    const bool isBelow = Position().y <= waterPositionY;
    if (isBelow && (hasPlayed || !QualityManager::HqEnabled())) return;
    hasPlayed = isBelow;
    if (auto* particles = ParticleController::Instance(); particles && isBelow)
        particles->PlayParticles(Position(), ParticleController::Type::waterSmallSplash);
}

DESCRIBE(WaterSplashTrigger, Component) {
    FIELDS(waterPositionY);
}
