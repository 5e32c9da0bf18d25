#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

namespace engine {

/// A simulated wheel with suspension and tyre, on a child object of its body. The object is the wheel's centre when the
/// suspension is fully pressed together. A wheel makes no contact or trigger calls; disabled, it is lost.
class Wheel : public Component {
public:
    struct Spring {
        float spring = 35000;  ///< newtons per metre
        float damper = 4500;   ///< newton seconds per metre
        float target = 0.5f;   ///< share of the travel at which the wheel is meant to rest
    };
    /// How much of its load a tyre passes on along one direction: up to the peak all that is asked, then it slides.
    struct Grip {
        float peakSlip, peak, slideSlip, slide;
        float At(float slip) const;
    };
    struct Ground {
        Vector3 point, normal;
        Ref<Collider> collider;
        float forwardSlip = 0, sideSlip = 0;
    };
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };

    float radius = 0.35f;  ///< metres
    float travel = 0.3f;   ///< of the suspension, metres
    Spring spring;
    float forceHeight = 0;  ///< above the wheel's lowest point: where forces act on the body
    float steerAngle = 0;   ///< degrees
    float motorTorque = 0;  ///< newton metres
    float brakeTorque = 0;  ///< newton metres
    Grip forwardGrip{0.4f, 1, 0.8f, 0.75f};
    Grip sideGrip{0.25f, 1, 0.5f, 0.75f};

    /// The share of the body's mass that stands on this wheel, kg.
    float CarriedMass() const;
    bool IsGrounded() const { return isGrounded; }
    const Ground& GroundHit() const { return ground; }
    /// Where to draw the wheel: lowered by the suspension, steered and turned.
    Pose VisiblePose() const;

    ~Wheel() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class WheelSet;

    Ref<Body> body;
    Ground ground;
    bool isGrounded = false;
    float drop = 0;       ///< below the fully pressed position, metres
    float spin = 0;       ///< radians per second
    float spinAngle = 0;  ///< degrees
};

}  // namespace engine
