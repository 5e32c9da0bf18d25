#pragma once
#include "engine/scene/Component.h"

class RailcarController;
class TrainContainer;
namespace engine {
class BoxCollider;
class Collider;
}  // namespace engine

/// Flies a plane that has left its path, and keeps it out of what stands in its way.
class PlaneManualFlight : public engine::Component {
public:
    engine::Ref<engine::SceneObject> trans;           ///< the plane; none: the own object
    engine::Ref<engine::BoxCollider> collisionProbe;  ///< none: the first box below
    engine::Ref<RailcarController> rc;
    float yawSpeed = 70;            ///< degrees per second at full input
    float maxPitchAngle = 30;       ///< degrees
    float pitchResponseSpeed = 90;  ///< degrees per second
    engine::LayerMask blockingLayers = engine::LayerMask::None, crashLayers = engine::LayerMask::None;
    float skin = 0.05f;  ///< distance kept, metres

    float currentPitchAngle = 0;

    void UpdateFreeFlight();
    void TryMove(const engine::Vector3& moveDelta);
    void ResolveOverlaps();
    void Explode(const engine::Collider& hit);
    static float NormalizeAngle360(float angle);

    void OnCreate() override;
};

/// The body of a plane, which climbs, pitches and banks after a small model of lift.
class PlaneParentController : public engine::Component {
public:
    enum class PitchMode : int32_t { InputOnly, AutoFromVerticalSpeed, Blend };

    bool invertPitchVisual = true;
    engine::Ref<engine::SceneObject> planeModel;  ///< none: the first child
    bool debugKeyboardInput = true;               ///< else the pitch comes through `SetPitchInput`
    PitchMode pitchMode = PitchMode::Blend;
    float pitchInputWeight = 0.6f;                     ///< share of the input in `Blend`
    float autoPitchVSFactor = 2.5f;                    ///< degrees for each unit of vertical speed
    float autoPitchMaxUp = 20, autoPitchMaxDown = 15;  ///< degrees
    float maxPitchDegrees = 22;                        ///< at full input
    float pitchResponse = 2.5f;
    float pitchAutoLevel = 0.6f;  ///< kept for scenes
    float bankFactor = 45;        ///< gain and limit, degrees
    float rollResponse = 3;
    float gravity = 9.81f;
    float liftCoefficient = 25;
    float stallSpeed = 0.35f;  ///< lift fades below it
    float stallSharpness = 0.5f;
    float aoaTrimDegrees = 2;  ///< angle of attack in level flight
    float maxClimbRate = 20;   ///< both ways
    float verticalDamping = 0.1f;
    float minAltitude = 0, maxAltitude = 0;  ///< no ceiling at 0
    bool useSoftCeiling = true;              ///< brakes the climb near the ceiling
    float ceilingApproachBand = 35, ceilingVProfilePower = 1.3f, ceilingBrake = 3;

    engine::Ref<TrainContainer> trainContainer;
    float currentSpeed = 0;  ///< the vehicle's
    float pitchInput = 0;    ///< -1..1
    float altitude = 0, verticalSpeed = 0, pitchDegrees = 0, rollDegrees = 0;

    void SetPitchInput(float value) { pitchInput = engine::Clamp(value, -1.0f, 1.0f); }
    void SetCurrentSpeed(float value) { currentSpeed = value < 0 ? 0 : value; }
    static float SignedAngleOnPlane(const engine::Vector3& from, const engine::Vector3& to,
                                    const engine::Vector3& planeNormal);

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine FindVehicle();
    void ReadInput(float time);
    float PitchGoal() const;
    float Lift() const;
    /// How much the soft ceiling takes from the climb.
    float CeilingBrake() const;
    void Climb(float time);
    void Bank(float time);

    engine::Quaternion _modelBaseLocalRot;
    engine::Vector3 _prevForward;
};
