#pragma once
#include <limits>
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/math/Curve.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/triggers/VehicleFollower.h"

class AnimatedObject;

/// Moves a clip forward with the vehicle's way through the level, for something that runs beside it.
class PlayerAnimFollower : public VehicleFollower {
public:
    engine::Ref<engine::ClipPlayer> anim;  ///< none: the own object's
    std::string animName = "Anim";
    engine::Ref<engine::SceneObject> startPosZ, endPosZ;  ///< their z counts
    bool preventToRevers = true;                          ///< the clip never runs back
    /// Metres ahead of the vehicle over the share of the way.
    engine::Curve animPosShift = engine::Curve::Flat({{0, 25}, {0.5f, 40}, {0.8f, 30}, {1, 0}});
    float constPosShiftDelta = 0;  ///< more metres

    // The clip gains on a slowing vehicle and loses on a quickening one.
    bool useDelta = true;
    float deltaRange = 25;                                          ///< metres
    float deltaIncreaseFactor = 0.35f, deltaDecreaseFactor = 0.2f;  ///< metres in each frame

    bool useAnimAfterEnd = true;  ///< goes on at the last pace when the vehicle brakes
    std::vector<engine::Ref<AnimatedObject>> additionalAnims;
    engine::SceneEvent<> OnAnimStartEvent, OnAnimEndEvent;
    VehicleEvents vehicleEvents;  ///< for this scene's wiring only

    void SelectedCar(const NewCarCounterManager::CarSettings& settings) override;
    void OnParametersSetEvent() { vehicleEvents.OnParametersSet(false); }
    void OnCarJumpEvent() { vehicleEvents.OnCarJump(false); }
    void OnFirstCollisionEvent() { vehicleEvents.OnFirstCollision(false); }
    void OnStartVehicleEvent();
    void OnStopVehicleEvent() { vehicleEvents.OnDoEndGame(false); }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void NoticeEnd(float z);
    void ShiftWithSpeed();
    void MoveClip(float z);
    void StopAdditionalAnims();

    bool isAnimAfterEnd = false;
    float currentDelta = 0;  ///< metres
    float lastVehicleSpeed = -1;
    float lastVehicleZ = 0, lastVehiclePosFactor = 0;  ///< way of the last frame, metres
    float animFactor = 0, minAnimFactor = std::numeric_limits<float>::lowest();
    float animEndFactor = 0;
};
