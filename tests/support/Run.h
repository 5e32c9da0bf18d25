/*
 * Assembles a four-wheeled vehicle from a body, two boxes, wheels and the driving scripts, ready
 * to be driven by a test. The chained setters store values, and Place builds from them without
 * changing them, so one description can place several vehicles.
 */
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/SetParametersTrigger.h"
#include "game/level/volumes/ShowParticleTrigger.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/wheels/EasySuspension.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

/// The player's vehicle as a small car: `RearWheelDrive* car = Vehicle().At(0, 31, -80).Place();`
class Vehicle {
public:
    Vehicle& At(float x, float y, float z) {
        position = {x, y, z};
        return *this;
    }
    Vehicle& Weight(float kilograms) {
        settings.weight = kilograms;
        return *this;
    }
    /// Of its boost: 1 is usual.
    Vehicle& Strength(float factor) {
        settings.speedMultiplier = factor;
        return *this;
    }

    /// Placed, set up and selected, as the roster does it.
    RearWheelDrive* Place() const {
        engine::SceneObject* root = engine::SceneObject::Create("Vehicle");
        // The vehicle stays inactive until its parts and settings are complete. Init and SelectCar
        // come after activation.
        root->SetActive(false);
        root->layer = RearWheelDrive::CarLayerValue();
        root->SetPosition(position);
        auto* body = root->Add<engine::Body>();
        body->drag = 0.1f;
        body->angularDrag = 0.5f;
        Thing("Body", root).At(0, 0.5f, 0).Box(1.8f, 0.8f, 4).Layer(root->layer);
        Thing("Belly", root).At(0, -0.05f, 0).Box(1.4f, 0.2f, 3.6f).Layer(root->layer);
        // The wheels stand 1.6 apart across the vehicle and 2.8 along it, evenly around the
        // origin.
        for (const engine::Vector3& place :
             {engine::Vector3(-0.8f, 0.1f, 1.4f), {0.8f, 0.1f, 1.4f}, {-0.8f, 0.1f, -1.4f}, {0.8f, 0.1f, -1.4f}})
            AddWheel(root, place);
        root->Add<EasySuspension>();
        auto* car = root->Add<RearWheelDrive>();
        car->maxAngle = 60;
        car->endDelay = 1;
        car->useCustomCenterOfMass = true;
        // Both centres of mass are the same point, so switching between them does not shift the
        // balance.
        car->myCenterOfMassBeforeJump = car->myCenterOfMass = {0, -0.2f, 0};
        root->SetActive(true);
        car->Init(settings);
        car->SelectCar();
        return car;
    }

private:
    static void AddWheel(engine::SceneObject* root, const engine::Vector3& place) {
        engine::Wheel* wheel;
        // The pointer has no value until With sets it, so this has to come before its first use.
        Thing("Wheel", root).At(place.x, place.y, place.z).With(wheel);
        wheel->sideGrip.peakSlip = 0.2f;
        engine::SceneObject::Create("Dust", wheel->Host());
        engine::SceneObject::Create("Rim", wheel->Host());
    }

    engine::Vector3 position;
    // Starts from a default entry and sets three fields. Weight and Strength overwrite two of
    // them, and must be called before Place, which passes the settings to Init.
    NewCarCounterManager::CarSettings settings = [] {
        NewCarCounterManager::CarSettings entry;
        entry.weight = 1200;
        entry.speedMultiplier = 1;
        entry.addMoreBoostFactor = 1;
        return entry;
    }();
};
