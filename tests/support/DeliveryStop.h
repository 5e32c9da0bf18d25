#pragma once
#include "engine/core/World.h"
#include "game/delivery/road/RoadTriggers.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "tests/support/DeliveryTrain.h"

/// A stop named "Stop" that many metres along the path of a DeliveryTrain, with an animation of that many seconds.
inline TrainStopTrigger* AddStop(float place, TrainGameManager::CargoType cargo, bool loads, float seconds = 0.5f) {
    auto* object = engine::SceneObject::Create("Stop", engine::SceneObject::Create("Level"));
    object->SetPosition({0, 0, place});
    auto* volume = object->Add<engine::BoxCollider>();
    volume->size = {6, 6, 4};
    volume->isTrigger = true;
    auto* stop = object->Add<TrainStopTrigger>();
    stop->cargoTypeToInteraction = cargo;
    stop->loadAnimation = loads;
    if (!loads) stop->railcarsCapacity = 1000;
    if (seconds > 0) {
        stop->animToPlay = engine::SceneObject::Create("Crane", object)->Add<engine::ClipPlayer>();
        stop->animToPlay->playOnActivate = false;
        stop->animToPlay->clips = {engine::Make<engine::AnimationClip>("Work", seconds)};
    }
    return stop;
}
