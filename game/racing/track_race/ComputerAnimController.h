#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/Collider.h"
#include "game/racing/track_race/BaseAnimController.h"

/// A racer that the game drives by itself along a line beside the middle of the road.
/// With a delay trigger it waits hidden until the player comes there.
class ComputerAnimController : public BaseAnimController {
public:
    engine::Ref<engine::Collider> delayCollider;  ///< optional
    float speedUpgradeLevel = 0.5f;               ///< 0..10
    float speedMultiplierFactor = 1;
    float targetPosLerpSpeed = 6;                                    ///< to the line
    engine::Curve localPosX = engine::Curve::EaseInOut(0, 0, 1, 0);  ///< metres to the side over the road

    bool itsOpponent() const override { return true; }

    /// Lets a waiting racer go; wired to its delay trigger.
    void TriggerDelay();
    float DelayColliderDistanceFromStart();  ///< metres from the world's origin
    /// What the distance meter shows of a racer that waits: up to its start as the player comes closer.
    float DelayedCurrentNormalizedTime();

protected:
    /// Seconds of the clip between the nominal start and where the racer really starts.
    virtual float StartShift() const { return 0; }

    void TurnAround();
    void PlaceBesideRoad(float x);
    void FollowLine(float x);
    void HideHolder();
    void WaitForPlayer();
    /// The base start with the speeds that the race gives opponents.
    void StartRace(float clipTime);

private:
    void TakeSpeeds();

    engine::Vector3 targetLocalPos;
    float delayDistance = -1;  ///< -1 = not measured yet
    float lastDelayedProgress = -1;
};
