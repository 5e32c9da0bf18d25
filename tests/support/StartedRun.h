#pragma once
#include "game/core/flow/GameManager.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"

/// The main scene with a run under way, whose vehicle is a weightless box that things of a level can be put before:
/// `StartedRun run; Thing("Goal").At(0, 0, 20)...; run.DriveToTheEnd(30);`
struct StartedRun {
    RearWheelDrive* car;
    engine::Body* body;

    explicit StartedRun(MultiProject::MultiProjectTypeEnum edition = Edition01) {
        SmallEconomy economy;
        economy.scene.edition = edition;
        economy.Open();
        car = SmallEconomy::Roster().CarScript();
        car->ignoreConstantForce = true;
        car->Host()->layer = RearWheelDrive::CarLayerValue();
        car->Host()->Add<engine::BoxCollider>();
        car->GrabAllColliders();
        GameManager::Instance()->StartGameplay();
        RunFrames(2);
        body = car->rigid;
        body->useGravity = false;
        body->drag = 0;
        body->SetPosition({});
    }

    /// From the origin along +z, until the run has ended but no longer than so many seconds.
    bool DriveToTheEnd(float speed, double seconds = 20) const {
        body->SetVelocity({0, 0, speed});
        for (double time = 0; time < seconds && GameManager::inGameplay; time += 0.02) RunFrames(1);
        return !GameManager::inGameplay;
    }
};
