#pragma once
#include "engine/physics2d/Collider2D.h"
#include "engine/physics2d/Joints2D.h"
#include "game/level/Refs.h"

class CarController;
namespace engine {
class SpriteRenderer;
}

/// A part of the 2D car that hard landings tear off: it hangs on joints that can break once the boost is over.
/// The sprite, the shape, the body and the joints stand on the same object, below the car.
class Part2D : public engine::Component {
public:
    float brakeForce = 0;         ///< newtons that break a joint
    Refs<Part2D> partsToEnable;   ///< come loose when this one is gone
    bool isObligatory = false;    ///< no run without it
    bool enabledOnStart = false;  ///< else its joints hold until another part is gone
    engine::Ref<engine::SurfaceMaterial2D> physicMaterialAfterJump;

    bool IsColliderEnabled() const;
    void EnableCollider(bool state);
    /// Lets it hang on its joints alone, which can break from now on.
    void EnablePart();
    bool AllJointsAreBreaked() const;
    void HandleJumpDelay();

    void OnCreate() override;
    void OnStart() override;
    void OnJointBreak2D(engine::Joint2D& joint) override;

private:
    void SetBreakForce(float force) const;
    engine::Routine WeakenOtherJoints();
    engine::Routine DisableAfterDelay();

    Refs<engine::Joint2D> myJoints;  ///< broken ones read as none
    engine::Ref<engine::SpriteRenderer> mySprite;
    engine::Ref<engine::Collider2D> coll2D;
    engine::Ref<engine::Body2D> rigid2D;
    engine::Ref<CarController> myCarController;
};
