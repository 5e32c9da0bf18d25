/*
 * Drives one opponent along its road clip. Creation reads the revive time, poses the clip and
 * picks the side line; the start of gameplay then leaves it destroyed, lets it wait for the player
 * or starts its race. While it races, two routines change the start shift and the left-right
 * factor, and OnLateUpdate turns them into a sideways position through LineAt.
 */
#include "game/racing/track_race/OpponentGameplayAnimController.h"

#include "engine/core/Clock.h"
#include "game/core/utils/Extensions.h"
#include "game/racing/track_race/GameplayEndPositions.h"
#include "game/racing/track_race/OpponentIndicatorController.h"

using namespace engine;

// Both margins keep the fake start strictly between 0 and startTime. CatchUp raises fakeStartTime
// to startTime, so this turns false by itself at the end and the shift becomes 0.
bool OpponentGameplayAnimController::canUseFakeStartTime() const {
    const bool isUnderWay = opponentReviveTime > 0;  // it had caught up before the revive
    return useFakeStartTime && !isUnderWay && fakeStartTime > 0.0001f && fakeStartTime < startTime - 0.0001f;
}

float OpponentGameplayAnimController::GetLocalPosShiftInX(float percentage, float leftRightRange) const {
    const float left = localPosX.Evaluate(percentage);
    return useRightRange ? Lerp(left, localPosRightX.Evaluate(percentage), leftRightRange) : left;
}

float OpponentGameplayAnimController::LineAt(float percentage) const {
    return GetLocalPosShiftInX(percentage, currentLeftRightFactor + fakeStartFactorX());
}

void OpponentGameplayAnimController::OnCreate() {
    BaseAnimController::OnCreate();
    TakeLastChildAsPlayer();
    // The revive time must be known before PoseAt, because FirstClipTime adds it. A negative one,
    // such as the mark for a destroyed opponent, counts as 0 there.
    if (itsBackwards())
        TurnAround();
    else
        opponentReviveTime = OpponentIndicatorController::GetReviveTime(ObjectName());
    PoseAt(FirstClipTime());
    // Wandering begins from the middle of the allowed range, 0.5 for 0 to 1, so the first
    // placement already uses it.
    if (useRightRange) currentLeftRightFactor = (allowToLeftRightRange.x + allowToLeftRightRange.y) / 2;
    PlaceBesideRoad(LineAt(FirstClipTime() / AnimLength()));
}

void OpponentGameplayAnimController::OnStart() {
    BaseAnimController::OnStart();
    if (WasDestroyedBeforeRevive())
        StayDestroyed();
    else if (MustWait())
        HideHolder();
}

bool OpponentGameplayAnimController::WasDestroyedBeforeRevive() const {
    return opponentReviveTime == OpponentIndicatorController::DestroyedBeforeRevive;
}

/// Whoever was on the way before a revive has been triggered already.
bool OpponentGameplayAnimController::MustWait() const {
    return delayCollider && opponentReviveTime <= 0.0001f;
}

void OpponentGameplayAnimController::StayDestroyed() {
    isDestroyed = true;
    GetAnimTimes();
    HideHolder();
}

void OpponentGameplayAnimController::GameplayStart() {
    if (WasDestroyedBeforeRevive()) {
        WaitForPlayer();
        StayDestroyed();
        return;
    }
    // Neither routine is started for an opponent that waits here.
    if (MustWait()) return WaitForPlayer();
    StartRace(FirstClipTime());
    if (canUseFakeStartTime()) catchUp = StartRoutine(CatchUp(), "CatchUp");
    wander = StartRoutine(Wander(), "Wander");
}

void OpponentGameplayAnimController::GameplayStop() {
    StopRoutine(catchUp);
    StopRoutine(wander);
}

void OpponentGameplayAnimController::OnLateUpdate() {
    // Once stopped in a level with end positions, a forward racer is no longer held to its line,
    // which would pull it off its finish point.
    const bool isAtEnd = GameplayEndPositions::IsAvailable && !isPlayingAnim && !itsBackwards();
    if (playerObject && !isAtEnd) {
        const float x = LineAt(CurrentNormalizedTimeIgnoredStartTime);
        // A backwards racer is turned around, so the same side of the road has the opposite sign.
        FollowLine(itsBackwards() ? -x : x);
    }
    BaseAnimController::OnLateUpdate();
}

/// Starts behind its nominal place and is there after a while.
Routine OpponentGameplayAnimController::CatchUp() {
    const double begin = Clock::LevelTime(), end = begin + fakeStartTimeDuration;
    const float firstStartTime = fakeStartTime, firstOffset = fakeStartOffsetFactorX;
    const auto placeOnRoad = [this] {
        // The clip time is worked out anew from the race start, not added up by frame. With
        // startTime 10 and fakeStartTime 6, FirstClipTime is 6 at first, 8 halfway and 10 at the
        // end, so the lost 4 seconds are made up on top of normal driving.
        const float driven = (float(Clock::LevelTime()) - startRaceTime) * gameplayAnimSpeed;
        if (ClipState* road = RoadClip()) road->SetTime(FirstClipTime() + driven);
    };
    for (; Clock::LevelTime() <= end; co_await NextFrame()) {
        const float share = Clamp01(float((Clock::LevelTime() - begin) / (end - begin)));
        fakeStartTime = Lerp(firstStartTime, startTime, share);
        fakeStartOffsetFactorX = firstOffset * (1 - share);
        placeOnRoad();
    }
    // With the flag off fakeStartFactorX gives 0, so restoring the offset below does not move the
    // racer.
    useFakeStartTime = false;
    fakeStartOffsetFactorX = firstOffset;
    placeOnRoad();
}

/// Drifts to and fro between the left and the right line.
Routine OpponentGameplayAnimController::Wander() {
    double nextChange = Clock::Time() + Extensions::Random(changeLeftRightTimes);
    // Starting from the current factor means no drift until the first change is due.
    float target = currentLeftRightFactor;
    const float firstWait = Random::Shared().Range(0.5f, 1.5f);
    co_await RealSeconds(firstWait);
    for (; isPlayingAnim; co_await NextFrame()) {
        if (Clock::Time() >= nextChange) {
            nextChange = Clock::Time() + Extensions::Random(changeLeftRightTimes);
            target = Extensions::Random(allowToLeftRightRange);
        }
        // Closes a part of the gap each frame, about 1.3% at 0.02 s and speed 0.66; the clamp
        // stops a long frame from overshooting the target.
        currentLeftRightFactor +=
            (target - currentLeftRightFactor) * Clamp01(Clock::SmoothFrameTime() * changeLeftRightSpeed);
    }
}

DESCRIBE(OpponentGameplayAnimController, ComputerAnimController) {
    FIELDS(useFakeStartTime, fakeStartTime, fakeStartOffsetFactorX, fakeStartTimeDuration, useRightRange,
           localPosRightX, allowToLeftRightRange, changeLeftRightTimes, changeLeftRightSpeed);
}
