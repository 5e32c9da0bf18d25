/*
 * Builds the runner and the ways that the runner tests share. Both functions create the scene
 * objects and set up the component inside the callback given to Placed, which hands back the
 * component. They are inline because more than one test file includes them.
 */
#pragma once
#include "engine/physics/CharacterController.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/characters/runner_race/SpawnPointsController.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "tests/support/Boards.h"
#include "tests/support/Bodies.h"

/// A runner that faces +z and may run at once.
inline ThirdPersonController* PlaceRunner(const engine::Vector3& place, bool findsItsWay = false) {
    auto* object = engine::SceneObject::Create("Runner");
    return Placed<ThirdPersonController>(object, [&](ThirdPersonController& runner) {
        object->SetPosition(place);
        object->layer = engine::Layers::Number("Character");
        object->Add<RunnerInputs>();
        auto* capsule = object->Add<engine::CharacterController>();
        // Half of the height is 0.9, so the capsule reaches from 0.03 to 1.83 above the object's
        // position.
        capsule->centre = {0, 0.93f, 0};
        capsule->height = 1.8f;
        capsule->radius = 0.3f;
        // The runner itself is on the Character layer, which is left out here, so its own capsule
        // can't pass for ground.
        runner.GroundLayers = engine::Layers::Mask({"Default"});
        runner.opponentAI = findsItsWay;
        runner.allowMove = true;
    });
}

/// Ways through the level, each a row of points.
inline SpawnPointsController* PlaceWays(const std::vector<std::vector<engine::Vector3>>& ways) {
    auto* root = engine::SceneObject::Create("Ways");
    return Placed<SpawnPointsController>(root, [&](SpawnPointsController&) {
        for (const auto& way : ways) {
            // Rows and points are created in the order of the lists, which makes a point's index
            // in the list its index along the way.
            auto* row = engine::SceneObject::Create("Way", root);
            for (const engine::Vector3& place : way) engine::SceneObject::Create("Point", row)->SetPosition(place);
        }
    });
}
