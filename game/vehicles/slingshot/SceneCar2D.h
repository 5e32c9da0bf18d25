#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/render/Material.h"

/// An opponent's car that stands in a slingshot level until something hits it fast enough.
class SceneCar2D : public engine::Component {
public:
    float triggerVelocity = 0;                    ///< metres per second that the hitter must exceed
    engine::Ref<engine::Material> wreckMaterial;  ///< on a broken car in place of all that was outlined; may be absent
    engine::Ref<engine::SceneObject> burst;       ///< on from then on; may be absent

    engine::Event<> OnCarDestroy;  ///< once

    bool IsDestroyed() const { return isDestroyed; }
    void DestroyCar();

    void OnStart() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    /// `before`: the hitter's velocity before they met.
    void TakeHit(const engine::Collider2D& shape, engine::Vector2 before);
    void LookBroken() const;
    void ComeApart(float hitSpeed) const;
    bool IsFarFromShot() const;

    std::vector<engine::Ref<engine::Body2D>> myRigids;
    engine::Ref<engine::Collider2D> myTrigger;  ///< without it the car can't be broken
    engine::Vector2 velocityBefore;             ///< of the car itself, when the present step began
    bool isDestroyed = false;
};
