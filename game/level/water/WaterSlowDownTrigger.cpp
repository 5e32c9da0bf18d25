#include "game/level/water/WaterSlowDownTrigger.h"

#include "game/core/effects/ParticleController.h"
#include "game/core/effects/QualityManager.h"
#include "game/core/utils/Touched.h"
#include "game/level/water/WaterSplashTrigger.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/effects/EffectMaker.h"

using namespace engine;

// Slow in the water

void WaterSlowDownTrigger::OnTriggerEnter(Collider& other) {
    if (Body* body = other.AttachedBody(); body && Slows(*other.Host())) EnableWaterVelocity(*body);
}

void WaterSlowDownTrigger::OnContactEnter(const Contact& contact) {
    if (contact.otherBody && Slows(Touched(contact))) EnableWaterVelocity(*contact.otherBody);
}

bool WaterSlowDownTrigger::Slows(const SceneObject& other) const {
    return other.layer == RearWheelDrive::DefaultLayerValue() ||
           (checkCarLayout && other.layer == RearWheelDrive::CarLayerValue());
}

void WaterSlowDownTrigger::EnableWaterVelocity(Body& body) const {
    if (!body.useGravity || body.kinematic) return;
    body.SetVelocity(body.Velocity() * velocityMultiplier);
    body.drag = dragValue;
    body.SetSpin(body.Spin() * angularVelocityMultiplier);
    body.angularDrag = angularDragValue;
    auto* effects = usePartciles ? Effects::EffectMaker::Instance() : nullptr;
    if (effects && effects->CanShow(Effects::EffectTypeEnum::WaterSplash, 2))
        effects->Show(Effects::EffectTypeEnum::WaterSplash, body.Position());
}

// A splash

void WaterSplashTrigger::OnUpdate() {
    const bool isBelow = Position().y <= waterPositionY;
    if (isBelow && (hasPlayed || !QualityManager::HqEnabled())) return;
    hasPlayed = isBelow;
    if (auto* particles = ParticleController::Instance(); particles && isBelow)
        particles->PlayParticles(Position(), ParticleController::Type::waterSmallSplash);
}

DESCRIBE(WaterSlowDownTrigger, Component) {
    FIELDS(checkCarLayout, usePartciles, velocityMultiplier, dragValue, angularVelocityMultiplier, angularDragValue);
}
DESCRIBE(WaterSplashTrigger, Component) {
    FIELDS(waterPositionY);
}
