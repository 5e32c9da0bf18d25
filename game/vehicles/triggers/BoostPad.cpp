/*
 * Gives an entering vehicle a new velocity along the pad's forward axis, then calls OnThrown for
 * the derived pad. PrepareMaterials has to run before Light can change a lamp.
 */
#include "game/vehicles/triggers/BoostPad.h"

#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BoostPad::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    if (!vehicle || !vehicle->rigid || vehicle->isEnded)
        return;  // what throws a lost vehicle about must not win its run
    // Both go off before the throw, so that another collider of the vehicle can't multiply its
    // speed again.
    SetEnabled(false);
    if (auto* volume = Get<Collider>()) volume->SetEnabled(false);

    Body& body = *vehicle->rigid;
    Vector3 velocity = Host()->Forward() * (powerFactor * body.Velocity().Length());
    // With powerFactor 2 and a minimum of 50, a vehicle at 10 leaves at 50, one at 40 leaves at
    // 80.
    if (velocity.Length() < minVelocityMagnitude) velocity = Normalized(velocity) * minVelocityMagnitude;
    body.SetVelocity(velocity);
    OnThrown();
}

void BoostPad::PrepareMaterials(const Lamps& lamps) {
    if (!defaultMat && !lamps.empty() && lamps.front()) defaultMat = lamps.front()->OwnMaterial();
    if (!defaultMat) return;
    defaultMat->SetColor("_Color", defaultColor);
    highlightMat = Make<Material>(*defaultMat);
    highlightMat->SetColor("_Color", highlightColor);
    for (Renderer* lamp : lamps) Light(lamp, false);
}

void BoostPad::Light(Renderer* lamp, bool on) const {
    if (lamp && defaultMat) lamp->SetMaterial(on ? highlightMat : defaultMat);
}
