#pragma once
#include "engine/physics/Physics.h"
#include "engine/render/Mesh.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/SetParametersTrigger.h"
#include "game/level/volumes/ShowParticleTrigger.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "tests/support/Bodies.h"

/// A level for one run along +z: a start plate at (0, 30, -80), a ramp down to the take-off at z = 0 and level ground.
struct RampLevel {
    RampLevel() {
        engine::Physics::gravity = engine::Vector3(0, -9.81f, 0);
        engine::SceneObject::Create("Upgrades")->Add<Upgrades>()->currentParameters = {.frictionSlip = 0.4f,
                                                                                       .frictionValue = 1.5f,
                                                                                       .torque = 900,
                                                                                       .accelerationBoost = 12,
                                                                                       .flyingBoost = 12,
                                                                                       .flyingBoostTime = 2,
                                                                                       .jumpBoost = 0.7f,
                                                                                       .startTimeScale = 1,
                                                                                       .speedLimit = 220};
        Thing("Ramp").At(0, 0, Start).Place()->Add<engine::MeshCollider>()->mesh = Ramp();
        Thing("Ground").At(0, -0.5f, 300).Box(200, 1, 600).Place();
        Thing("Downhill").At(0, 29, -66).Box(8, 8, 1).Trigger().Place()->Add<SetParametersTrigger>();
        Thing("Ramp end").At(0, 8, -25).Box(8, 8, 1).Trigger().Place()->Add<ShowParticleTrigger>();
        Thing("Jump").At(0, 10, -1).Box(8, 6, 1).Trigger().Place()->Add<JumpTrigger>();
    }

private:
    /// Upgrades as they stand, without their board.
    struct Upgrades : CarParameterManager {
        void OnCreate() override {}
        void OnStart() override {}
        void OnDestroy() override {}
    };

    static constexpr float Start = -90;

    /// Level, then down without an edge on which a vehicle could strand, and a little up at the end.
    static engine::Mesh* Ramp() {
        std::vector<float> heights;
        for (float z = Start; z <= 0; ++z) {
            const float up = z > -20 ? (z + 20) * (z + 20) / 200 : 0;
            heights.push_back(engine::SmoothStep(30, 6, (z + 74) / 54) + up);
        }
        return engine::Mesh::HeightStrip(heights, 8, 1);
    }
};
