#pragma once
#include "engine/scene/Routine.h"

class RearWheelDrive;

/// What the player's vehicle sounds like: the engine while it drives, the wind while it flies. Its settings tell how.
class VehicleSound {
public:
    explicit VehicleSound(const RearWheelDrive& ofVehicle) : vehicle(ofVehicle) {}

    /// Before the run, where the template wants the engine to run already.
    void Idle() const;
    void Start() const;
    void StopEngine() const;
    void StopWind() const;
    /// Each frame before the jump; `drift` widens the range of the pitch.
    void FollowRide(float forwardSpeed, float drift);
    void TakeOff(bool hasBoost);
    /// After boost, as loud as it has become.
    void GoOnWithWind() const;
    /// Each frame after it.
    void FollowFlight();
    /// Pitch and volume of an engine with rules of its own.
    void Tune(float forwardSpeed, float drift) const;
    /// After the jump: down to the lowest pitch.
    engine::Routine FadeEngine(float duration) const;

private:
    void Loop(float pitch) const;

    const RearWheelDrive& vehicle;
    float lowestPitch = 0.01f;  ///< the finger keeps the engine up
    float windVolume = 1;
};
