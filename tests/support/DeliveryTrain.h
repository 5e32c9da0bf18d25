/*
 * Sets the edition, then makes the game object and a path object whose looping clip describes the
 * track. Add assembles trains that refer to this path as their template, and AddToCatalogue
 * registers hidden units with the game. Both get their units from AddUnit, so a unit in a train
 * and one in the catalogue have the same shape.
 */
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Collider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"

/// A delivery game with a straight path along z, 15 m for each second of its clip, and units 8 m long to put on it.
struct DeliveryTrain {
    using RailcarType = TrainGameManager::RailcarType;
    using CargoType = TrainGameManager::CargoType;

    TrainGameManager* game = nullptr;
    engine::SceneObject* path = nullptr;

    explicit DeliveryTrain(MultiProject::MultiProjectTypeEnum edition = Edition34) {
        PlayEdition(edition);
        game = engine::SceneObject::Create("Game")->Add<TrainGameManager>();
        path = engine::SceneObject::Create("Path");
        auto* clip = engine::Make<engine::AnimationClip>("Anim", 200.0f, engine::WrapMode::Loop);
        // A key is a time followed by x, y and z. From 0 to 3000 m in 200 s makes 15 m per second,
        // and the normalized time 0.5, the default start of Add, lies at z = 1500.
        clip->tracks.push_back({"", "position", {{0, 0, 0, 0}, {200, 0, 0, 3000}}, true, {}});
        path->Add<engine::ClipPlayer>()->clips = {clip};
    }

    /// A vehicle whose units are made by `unit(object)`; it drives itself.
    TrainContainer* Add(std::vector<RailcarType> types, bool isPlayers = true, float start = 0.5f) const {
        engine::SceneObject* object = engine::SceneObject::Create("Train");
        // Inactive until the fields are set and the units hang below it, so that activation meets
        // a complete train.
        object->SetActive(false);
        auto* train = object->Add<TrainContainer>();
        train->MAIN_TRAIN = isPlayers;
        train->railcarAnimationTemplate = path;
        train->initAnimationNormalizedTime = start;
        for (const RailcarType type : types) AddUnit(type, object);
        object->SetActive(true);
        return train;
    }

    /// Puts the kind into the catalogue; its template stays hidden from everybody.
    RailcarController* AddToCatalogue(RailcarType type, std::vector<CargoType> cargo = {}) const {
        // Each call makes its own inactive parent. The returned unit is the template itself, so a
        // test can still adjust it.
        auto* templates = engine::SceneObject::Create("Template");
        templates->SetActive(false);
        RailcarController* unit = AddUnit(type, templates);
        unit->freight.cargoTypes = std::move(cargo);
        TrainGameManager::RailcarInfo info;
        info.unitTemplate = unit->Host();
        info.type = type;
        game->RAILCARS_USED_IN_THIS_GAME.push_back(info);
        return unit;
    }

    static RailcarController* AddUnit(RailcarType type, engine::SceneObject* parent) {
        auto* object = engine::SceneObject::Create("Unit", parent);
        auto* unit = object->Add<RailcarController>();
        unit->railcarType = type;
        // Only a locomotive gets a speed factor; a train without one has 0 in all its units.
        unit->maxSpeedFactor = unit->IsLocomotive() ? 60 : 0;
        auto* body = engine::SceneObject::Create("body", object);
        body->layer = engine::Layers::Number("Car");
        body->SetLocalScale({3, 3, 8});
        body->Add<engine::MeshRenderer>()->mesh = engine::Mesh::Box();
        body->Add<engine::BoxCollider>();
        unit->chassis.railwayMeshTransform = body;
        // Two anchors 5 m apart, within the 8 m of the body. They hang on the unit and not on the
        // body, whose scale of 3, 3, 8 would stretch their offsets.
        for (const float z : {2.5f, -2.5f}) {
            auto* anchor = engine::SceneObject::Create("anchor", object);
            anchor->SetLocalPosition({0, 0, z});
            engine::SceneObject::Create("wheel", anchor);
            unit->chassis.railwayAnchorPoints.push_back(anchor);
        }
        return unit;
    }
};
