#pragma once
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"

/// The player's vehicle as what levels act on: a body with one or more shapes that drives by nothing but its velocity.
/// `PlayerCar car; car.body->SetVelocity({0, 0, 20});`
struct PlayerCar {
    RearWheelDrive* drive;
    engine::Body* body;

    explicit PlayerCar(const engine::Vector3& place = {}) {
        Thing thing("Vehicle");
        thing.At(place.x, place.y, place.z).Layer(RearWheelDrive::CarLayerValue()).Box(1, 1, 1);
        engine::SceneObject* root = thing.Dynamic(1000).Weightless().Place();
        drive = root->Add<RearWheelDrive>();
        drive->INACTIVE = true;
        drive->SetEnabled(false);
        body = root->Get<engine::Body>();
        body->drag = body->angularDrag = 0;
    }
};
