#pragma once
#include "game/racing/track_race/ComputerAnimController.h"

/// An opponent. It wanders between two lines, may start behind its place and catch up, and goes on after a revive.
class OpponentGameplayAnimController : public ComputerAnimController {
public:
    bool useFakeStartTime = false;     ///< starts behind its nominal place and closes the gap
    float fakeStartTime = 0;           ///< seconds of the clip
    float fakeStartOffsetFactorX = 0;  ///< further toward the right line meanwhile
    float fakeStartTimeDuration = 5;   ///< seconds
    bool useRightRange = false;        ///< wanders between `localPosX` and the next one
    engine::Curve localPosRightX = engine::Curve::EaseInOut(0, 0, 1, 0);
    engine::Vector2 allowToLeftRightRange{0, 1};    ///< 0: on the left line, 1: on the right one
    engine::Vector2 changeLeftRightTimes{1.5f, 5};  ///< seconds between two changes
    float changeLeftRightSpeed = 0.66f;

    bool canUseFakeStartTime() const;
    float fakeStartShift() const { return canUseFakeStartTime() ? startTime - fakeStartTime : 0; }
    float fakeStartFactorX() const { return canUseFakeStartTime() ? fakeStartOffsetFactorX : 0; }
    /// Metres to the side at a share of the road.
    float GetLocalPosShiftInX(float percentage, float leftRightRange = 0.5f) const;

    void GameplayStart() override;
    void GameplayStop() override;

    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

protected:
    float StartShift() const override { return fakeStartShift(); }

private:
    bool WasDestroyedBeforeRevive() const;
    bool MustWait() const;
    void StayDestroyed();
    float FirstClipTime() const { return startTime - fakeStartShift() + std::max(opponentReviveTime, 0.0f); }
    float LineAt(float percentage) const;
    engine::Routine CatchUp();
    engine::Routine Wander();

    float opponentReviveTime = 0;  ///< seconds of the clip to go on from
    float currentLeftRightFactor = 0.5f;
    engine::RoutineHandle catchUp, wander;
};
