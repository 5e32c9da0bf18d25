#pragma once
#include <optional>

#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class RigidEventSender;

/// Sits on one collider of a body: when that one is hit, the body spins down for a while.
class SlowRigidbodyRotate : public engine::Component {
public:
    static constexpr const char* SlowingCoroutineName = "RigidSlowCoroutine";
    // One body at a time is slowed in the whole game.
    static inline engine::Static<double> TimeToEndSlowingRotate{0.0};  ///< game time
    static inline engine::Static<bool> IsRigidSlowed{false};

    void OnCollisionEnterEvent(engine::Collider* hit);

    void OnCreate() override;
    void OnDisable() override;

private:
    engine::Routine RigidSlowCoroutine();
    void SlowDown();
    void LetSpin();

    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> collider;
    engine::Ref<RigidEventSender> rigidEvents;
    float defaultAngularDrag = 0;
    std::optional<float> slowedAngularDrag;  ///< while the body is slowed
};
