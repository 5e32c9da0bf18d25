#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics2d/Body2D.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/scene/SceneEvent.h"

/// A volume of the 2D levels that reacts to the player's car: it tells the scene, pushes bodies for a while and
/// suspends the end of the run while the car is inside.
class Collider2DTriggerEvent : public engine::Component {
public:
    static constexpr const char* carLayerName = "car2D";

    /// The car came in (true) or left a volume that suspends the game over.
    static inline engine::Static<engine::Event<bool>> IgnoreGameOverVelocityEvent, IgnoreGameOverUpsideDownEvent;

    engine::SceneEvent<> TriggerEnterEvent, TriggerExitEvent, CollisionEnterEvent;  ///< once each
    bool ignoreGameOverVelocity = false, ignoreGameOverUpsideDown = false;
    std::vector<engine::Ref<engine::Body2D>> rigidToAddVelocity;
    float velocityAddTime = 10;                   ///< seconds
    engine::Vector2 velocityLocalAddSpeed{0, 1};  ///< metres per second, gained in each frame along the own up axis
    engine::Vector2 velocityLimit{10, 10};        ///< faster ones aren't pushed
    std::vector<engine::Ref<engine::ParticleSystem>> velocityParticles;  ///< play during the push

    void OnCreate() override;
    void OnUpdate() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnTriggerExit2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    static int CarLayer();
    void StartPush();
    void StopPush();
    void SuspendGameOver(bool on);

    bool addingVelocity = false;
    bool wasEnter = false, wasExit = false, wasCollisionEnter = false;
    int enterCount = 0;  ///< shapes of the car that are inside

    static inline engine::Static<int> carLayer{-1};
};
