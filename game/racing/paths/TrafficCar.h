#pragma once
#include "engine/physics/Body.h"

/// Marks what stops a traffic car that runs into it.
class TrafficCollisionTrigger : public engine::Component {};

/// A car that is pushed on until it hits the player's vehicle, another traffic car or a traffic obstacle.
/// Then it is knocked away.
class TrafficCar : public engine::Component {
public:
    bool startWithGameplay = true;  ///< else from its creation
    bool endWithGameplay = false;
    engine::ForceMode forceMode = engine::ForceMode::Impulse;  ///< of the push in each frame
    engine::Vector3 worldAccelerationStartValue{0, 0, 50}, worldAccelerationEndValue{0, 0, 200};  ///< drawn between
    float collisionForceMultieplier = 250;  ///< N for each metre between its middle and the hit

    bool isActive = false;
    bool collisionDetected = false;

    void GameStarted() { isActive |= startWithGameplay; }
    void GameStoped() { isActive &= !endWithGameplay; }

    void OnCreate() override;
    void OnUpdate() override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    bool Counts(const engine::SceneObject& other) const;

    engine::Ref<engine::Body> rigid;
    engine::Vector3 accelaration;
};
