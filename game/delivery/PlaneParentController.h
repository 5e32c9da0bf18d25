#pragma once
#include "engine/scene/Component.h"

class TrainContainer;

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
