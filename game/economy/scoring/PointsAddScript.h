#pragma once
#include "engine/scene/Component.h"

/// A thing in a level that gives hit points when the player's vehicle first touches it.
class PointsAddScript : public engine::Component {
public:
    engine::Vector2 pointsToAdd{1000, 1501};  ///< from the first to below the second; below 1: none
    bool pointsAdded = false;

    void AddPoints(const engine::Vector3& position);

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
};
