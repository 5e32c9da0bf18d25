#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "game/core/audio/SfxManager.h"
#include "game/vehicles/car_2d/Car2D.h"

class Part2D;
namespace engine {
class ConstantForce2D;
}

/// The player's car of the 2D jump levels: a held touch drives it down the ramp and turns it in the air.
/// Angles and spins are in degrees, counter-clockwise; it drives toward +x.
class CarController : public Car2D {
public:
    static constexpr const char* RampTag = "Ramp2D";

    /// In each frame in which the run would have ended, had the level not suspended that test.
    static inline engine::Static<engine::Event<>> TriggeredGameOverVelocityEvent, TriggeredGameOverUpsideDownEvent;
    static inline engine::Static<bool> IgnoreGameOverVelocity{false}, IgnoreGameOverUpsideDown{false};

    // The motor
    bool powerOnRearWheels = true;                     ///< drives the wheel of `frontwheel`
    bool powerOnFrontWheels = false;                   ///< drives the wheel of `backwheel`
    float motorSpeedLerpSpeed = 0;                     ///< share of the way to the wanted speed, per second
    bool itsElectricCar = false, itsAirplane = false;  ///< sounds
    engine::Vector2 enginePitchMinMax{0.6f, 2.5f};

    bool steerInAirAfterJump = true;  ///< else only after a new touch
    float expectedRampDistance = 2;   ///< metres; higher above the ramp it is pulled down
    float rolloverDistance = 3;       ///< metres to the ground that end the run of an overturned car
    float angularVelocitySpeed = 1, angularVelocityLimit = 10;  ///< of the air control

    // Coins for the time in the air
    float airTimeStartDelay = 1, airTimeCoinsInterval = 0.2f;  ///< seconds
    float airTimeCoinsIncrease = 6;                            ///< the first payment

    engine::Event<> OnJump;
    engine::Event<> OnJumpDelay;  ///< the boost is over

    // Of the run
    float speedF = 0;                          ///< of the motor, degrees per second
    float torqueF = 0;                         ///< newton metres
    float boostFactor = 0;                     ///< gain of speed in each physics step
    float boostTime = 0;                       ///< seconds
    bool afterJumpDelay = false;               ///< the boost is over
    bool airTimeReset = true;                  ///< it has touched something
    int currentDistance = 0, maxDistance = 0;  ///< metres from the jump, and to the finish
    engine::Ref<engine::SurfaceMaterial2D> wheelMatRef;

    /// The scene's car; may be null.
    static CarController* Instance();
    /// Whose body or wheel it is; null for parts, which fly on without the car.
    static CarController* Of(const engine::Collider2D& shape);
    // Of the scene's car; zero without one.
    static engine::Vector3 Position();
    static void SetPosition(const engine::Vector3& position);
    static engine::Vector2 Velocity();
    static void SetVelocity(engine::Vector2 velocity);
    static float AngularVelocity();
    static void SetAngularVelocity(float spin);
    /// Pushes the body, its wheels and its parts.
    static void AddForce(engine::Vector2 force, engine::ForceMode forceMode);

    engine::Vector3 MyPosition() const { return carRigid ? carRigid->Position() : engine::Vector2(); }
    /// With the wheels.
    void SetMyPosition(const engine::Vector3& position);
    bool AfterJump() const { return afterJump; }
    bool AfterJumpDelay() const { return afterJumpDelay; }
    bool IsOnGround() const { return airTimeReset; }
    SfxManager::ClipType engineClipType() const;

    /// By upgrade levels.
    void SetVehicleParameters(int engineLevel, int boostLevel);
    void SetVehicleParameters(int upgradeLevel) { SetVehicleParameters(upgradeLevel, upgradeLevel); }
    void Jump();
    /// Ends the run, once.
    void GameOver(bool destroyCar);
    /// The player or the level gives the run up.
    void TryGameOver();
    void TeleportAtTheEnd();
    void TriggerFirstHit();
    void OnWheelCollisionEnter2D(const engine::Contact2D& contact);
    void OnWheelCollisionStay2D(const engine::Contact2D& contact) { OnWheelCollisionEnter2D(contact); }

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;
    void OnContactStay2D(const engine::Contact2D& contact) override;

private:
    void HandleGameplayStart();
    void HandleGameplayStop();
    void SetPartColliders(bool on) const;

    // On the ramp
    void KeepSpeed();
    void SetEnginePitch();
    void HoldOnRamp() const;

    // In the air
    engine::Routine JumpDelay();
    void PushForward(float push) const;
    void EndBoost();
    void SteerInAir();
    void SoundEngineRevs();
    engine::Routine AirTimeCor();
    engine::Routine PayAirPhase();
    void LoseForemostPart() const;

    // The end
    /// Metres from the jump, and the longest that the meter shows.
    void ShowDistance(int longest);
    void CheckGameOver();
    bool IsUpsideDown() const;
    void StopFlight();

    static inline engine::Static<engine::Ref<CarController>> instance;

    std::vector<engine::Ref<Part2D>> partsWithCollider;  ///< at the start
    engine::Ref<engine::ConstantForce2D> cf2d;           ///< constant force until the jump; optional
    engine::Ref<engine::Collider2D> capsule;             ///< until the jump; optional
    float currentMotorSpeed = 0;                         ///< negative drives forward
    engine::Vector2 minVelocityVector;                   ///< the fastest horizontal one before the end of the boost
    engine::Vector3 startHopPos;
    bool waitForTouchDown = true;  ///< it does not turn before
    float enginePitch = 0, engineSoundVolume = 0;
    float airTimeSeconds = 0;
};
