/*
 * Describes the vehicle component to the engine, with its settings grouped by theme, followed by
 * its events and the methods offered as operations. Running state such as afterJump, torque and
 * hasReseted is absent from the lists, so a new member belongs here only if it is a setting.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/render/Renderer.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/damage/CarDamageController.h"
#include "game/vehicles/damage/CarPart.h"
#include "game/vehicles/wheels/CarWheelsSteering.h"

// The settings of a template; what a run changes is never copied.
DESCRIBE(RearWheelDrive, engine::Component) {
    FIELDS(itsElectricCar, itsAirplane, itsSkateboard, itsHelicopter, itsMegaRampCar, climbingGame, canUseBoostOnGround,
           disableAllWheelOnFirstHit, ignoreFrontWheelTurns, dontVibrateOnBoost, forceDontSlowDownBeforeJump,
           useSpeedLimitClamp, ignoreConstantForce, stopEngineSoundOnEndGame, destroyOnBoostEnd, blackOnDestroy,
           INACTIVE, DEBUG, SHOW_TRIGGER_DEBUG);
    // speedLimitValue is in km/h, and LimitSpeed reads it only while useSpeedLimitClamp is on.
    FIELDS(maxTorque, maxAngle, boostMultiplier, boostTimeMultiplier, performanceAccelerationMultiplier,
           performanceFlyBoostMultiplier, speedLimitValue, endDelay, breakingDestroyChance, breakingDetachWheels,
           breakingDestroyCarParts, waterVelocityFactor, waterDragFactor, customJumpSound, customSoundChance,
           boostStartSoundPitch, destroyClips);
    // driftMultiplierValues holds the factor for no slide in x and for a full slide in y.
    FIELDS(useCustomPitchValues, customPitchEngineSound, customMinPitch, customMaxPitch, customSpeedFactorPitch,
           customEngineSoundVolume, customChangeAlsoVolume, playCustomPitchEngineAtStart,
           customPitchEngineAtStartFactor, tryUseGameplayController, useCustomJumpVolumeAndPitch,
           customJumpVolumeAndPitch, customInputUpSound, useDriftMultiplier, driftMultiplierValues);
    // inputRotationMinMax is one number for both sides: 40 allows rotation from -40 to 40.
    FIELDS(useCustomCenterOfMass, myCenterOfMassBeforeJump, myCenterOfMass, useOriginCenterOfMassAfterCrash,
           useInputRotation, useInputRotationFromFirstGame, useRotationOnlyWhenTurn, useTurnOnlyForCamera,
           inputRotationSpeed, inputRotationMinMax, useInputConstantForce, inputConstantForceZ, inputConstantBeforeJump,
           minMaxPosAddDiffX, inputMoveSpeed3, skidmarkWidth, skidmarkDeltaPosX, ignoreSkidMarksOnWheels);
    // destroyObjects and destroyCarParts take effect in DestroyVehicle when blackOnDestroy is set,
    // and empty entries in them are skipped.
    FIELDS(burningAnims, burningPartciles, flyingAnimation, flyingParticles, startAnimations, rideObject,
           ridingParticles, flyParticles, exhoustParticles, boostParticles, boostParticlesOnVehicle, stopMatRend,
           stopMatRend2, stopMatIndex, brakeLightsObject, destroyObjects, destroyCarParts, blackDestroyColor,
           happyEndingObject, capsuleHelper, carDamageController, ragdollController, wheelSteerScript,
           destroyWithVehicle);
    FIELDS(additionalEvents, OnCarStartEvent, OnCarStopEvent, OnResetTriggeredEvent, OnWaterTriggeredEvent,
           OnBoostStateChanged);
    // The method is overloaded, and the cast picks the version that takes a bool; its bare name
    // would be ambiguous.
    OPERATION_AS(SetInputConstantForceState,
                 static_cast<void (RearWheelDrive::*)(bool)>(&RearWheelDrive::SetInputConstantForceState));
    // TrySoftResetGameplay decides by itself whether to wreck the vehicle, while SoftResetGameplay
    // leaves that to its argument.
    OPERATIONS(TryDisableInputConstantForce, SetFlyingAnimation, EnableBoost, DisableBoost, EnableBraking, DoEndGame,
               TrySoftResetGameplay, SoftResetGameplay, SlingshotShoot);
}
