#include "game/vehicles/triggers/BoostPad.h"

#include "game/core/ui/PowerIndicator.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BoostPad::OnTriggerEnter(Collider& other) {
    const RearWheelDrive* vehicle = other.Above<RearWheelDrive>();
    if (!vehicle || !vehicle->rigid || vehicle->isEnded) return;  // the last bang of a lost run must not win it
    SetEnabled(false);
    if (auto* volume = Get<Collider>()) volume->SetEnabled(false);

    Body& body = *vehicle->rigid;
    Vector3 velocity = Host()->Forward() * (powerFactor * body.Velocity().Length());
    if (velocity.Length() < minVelocityMagnitude) velocity = Normalized(velocity) * minVelocityMagnitude;
    if (PowerIndicator::power == 1) velocity += Normalized(velocity) * perfectHitPush;
    if (auto* upgrades = upgradePush != 0 ? CarParameterManager::Instance() : nullptr)
        velocity += Normalized(velocity) * (upgradePush * float(std::min(upgrades->EngineLevelReadyToUse(), 12)));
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
