/*
 * Flattens small props that a vehicle touches after its jump. OnTriggerEnter filters out what is
 * too big, has no body or cannot collide with the vehicle, then Squash scales the prop through a
 * shared helper object. With useObjectHelpers on, a RolledObjectHelper later gives the prop its
 * physics back. Without a vehicle or its damage controller, OnCreate makes no helper object and
 * the trigger does nothing.
 */
#include "game/vehicles/damage/RollerTrigger.h"

#include <algorithm>

#include "game/level/props/KinematicRigid.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/RolledObjectHelper.h"

using namespace engine;

void RollerTrigger::OnCreate() {
    car = Above<RearWheelDrive>();
    if (!car || !car->carDamageController) return;
    car->carDamageController->WheelDetachEvent.Subscribe(this, &RollerTrigger::WheelDetachEvent);
    rollerObject = SceneObject::Create("[RollerTriggerObject]");
}

void RollerTrigger::OnDestroy() {
    Destroy(rollerObject);
}

void RollerTrigger::WheelDetachEvent(const std::string& wheel) {
    if (std::ranges::count(disableOnWheelDetach, wheel) > 0) Host()->SetActive(false);
}

void RollerTrigger::OnTriggerEnter(Collider& other) {
    if (!rollerObject || !car || !car->afterJump) return;
    SceneObject& prop = *other.Host();
    Body* body = prop.Get<Body>();
    // A helper on the prop marks it as already rolled, so a second contact does not flatten it
    // again.
    if (!body || prop.Get<RolledObjectHelper>()) return;
    if (!Layers::Collide(prop.layer, VehicleLayers::CarLayerValue())) return;  // the vehicle could never leave it
    const Bounds bounds = other.WorldBounds();
    const Vector3 size = bounds.Size();
    if (size.x > maxBoundSize.x || size.y > maxBoundSize.y || size.z > maxBoundSize.z) return;
    if (auto* loose = prop.Get<KinematicRigid>()) loose->EnableRigid(true);  // as if the chassis had touched it
    if (useObjectHelpers) prop.Add<RolledObjectHelper>()->Init(car, &other, body);
    Squash(prop, bounds.center - Vector3(0, bounds.extents.y * (useObjectHelpers ? 0.5f : 0.75f), 0));
    body->kinematic = true;
}

void RollerTrigger::Squash(SceneObject& prop, const Vector3& pivot) {
    // The last squash left rollerScale here. Without the reset the next prop would join a parent
    // that is already flat, and setting the same scale again would not change it.
    rollerObject->SetLocalScale(Vector3::One);
    rollerObject->SetPosition(pivot);
    SceneObject* parent = prop.Parent();
    prop.SetParent(rollerObject);
    rollerObject->SetLocalScale(rollerScale);
    prop.SetParent(parent);
}

DESCRIBE(RollerTrigger, engine::Component) {
    FIELDS(useObjectHelpers, disableOnWheelDetach, maxBoundSize, rollerScale);
}
