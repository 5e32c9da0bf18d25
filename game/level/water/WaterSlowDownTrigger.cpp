/*
 * Slows a body once as it enters or touches the water, if the object's layer qualifies. Both
 * callbacks end in EnableWaterVelocity, which cuts the present speed and spin and sets higher or
 * lower damping for the time after. Nothing in this class restores the former drag when the body
 * leaves.
 */
#include "game/level/water/WaterSlowDownTrigger.h"

#include "game/core/picture/QualityManager.h"
#include "game/core/utils/Touched.h"
#include "game/level/particles/EffectMaker.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void WaterSlowDownTrigger::OnTriggerEnter(Collider& other) {
    if (Body* body = other.AttachedBody(); body && Slows(*other.Host())) EnableWaterVelocity(*body);
}

void WaterSlowDownTrigger::OnContactEnter(const Contact& contact) {
    // The layer is taken from the object that Touched returns for the contact, while the slowing
    // goes to the whole body.
    if (contact.otherBody && Slows(Touched(contact))) EnableWaterVelocity(*contact.otherBody);
}

bool WaterSlowDownTrigger::Slows(const SceneObject& other) const {
    return other.layer == VehicleLayers::DefaultLayerValue() ||
           (checkCarLayout && other.layer == VehicleLayers::CarLayerValue());
}

void WaterSlowDownTrigger::EnableWaterVelocity(Body& body) const {
    // Bodies without gravity or under kinematic control are left as they are.
    if (!body.useGravity || body.kinematic) return;
    // The cut multiplies per call: a body with two qualifying colliders goes from 20 to 5 and then
    // 1.25 m/s. The drag is assigned, so repeats don't add up.
    body.SetVelocity(body.Velocity() * velocityMultiplier);
    body.drag = dragValue;
    body.SetSpin(body.Spin() * angularVelocityMultiplier);
    body.angularDrag = angularDragValue;
    auto* effects = usePartciles ? Effects::EffectMaker::Instance() : nullptr;
    if (effects && effects->CanShow(Effects::EffectTypeEnum::WaterSplash, 2))
        effects->Show(Effects::EffectTypeEnum::WaterSplash, body.Position());
}

DESCRIBE(WaterSlowDownTrigger, Component) {
    FIELDS(checkCarLayout, usePartciles, velocityMultiplier, dragValue, angularVelocityMultiplier, angularDragValue);
}
