/*
 * Runs a figure's frame: it turns to the opponent, corrects the distance and then acts on its
 * state. Moves begin in Do(), which sets the state before PlayAnimationInfo() starts the clip and
 * notes the move and its start time. When the clip has ended, FollowState() leads back to idle,
 * except from none and block.
 */
#include "game/characters/fight/FightingFigure.h"

#include "engine/core/Clock.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

bool FightingFigure::OpponentIsInRange() const {
    const FightingFigure* opponent = Opponent();
    return opponent && DistanceTo(*opponent) <= distanceRange;
}

void FightingFigure::ChangeBlendShape(float delta) {
    if (useBlendShapes && skinnedMesh) skinnedMesh->SetShapeWeight(0, skinnedMesh->ShapeWeight(0) + delta);
}

// Moves

void FightingFigure::Do(State next, const AnimationInfo& info) {
    state = next;
    PlayAnimationInfo(info);
}

bool FightingFigure::Do(State next, const Moves& moves, int index) {
    if (index < 0 || index >= int(moves.size())) return false;
    Do(next, moves[index]);
    return true;
}

void FightingFigure::PlayAnimationInfo(const AnimationInfo& info) {
    AnimationClip* clip = info.animClip;
    // Without a clip the earlier move stays the current one, with its start time, though Do() has
    // already changed the state.
    if (!clip) return;
    // Lifted at the start of a move, so a move that needs the block must set it after this call.
    blockToKeepOptimalDistance = false;
    anim->Add(clip);
    // Moves are told apart by address. One that repeats itself is stopped and played from its
    // beginning instead of faded into itself.
    if (anim->IsPlaying() && currentAnimInfo != &info) {
        // Half the clip, but a quarter of a second at most: 0.3 s fades for 0.15 s, 1 s for 0.25
        // s.
        anim->CrossFade(clip->name, std::min(0.5f * clip->length, 0.25f));
    } else {
        anim->Stop();
        anim->Play(clip->name);
    }
    currentAnimInfo = &info;
    startCurrentAnimInfo = Clock::Time();
    Accompany(info);
}

// The frame

void FightingFigure::Act() {
    if (shapeByKeys && InputWrapper::GetKeyDown('z')) ChangeBlendShape(-changeShapeFactor);
    if (shapeByKeys && InputWrapper::GetKeyDown('x')) ChangeBlendShape(changeShapeFactor);
    if (const FightingFigure* opponent = Opponent()) {
        Host()->LookAt(opponent->Position());
        if (!blockToKeepOptimalDistance) KeepOptimalDistance(*opponent);
    }
    FollowState();
}

Vector3 FightingFigure::StepForward(float speed) const {
    return Host()->Forward() * (speed * Clock::FrameTime());
}

void FightingFigure::KeepOptimalDistance(const FightingFigure& opponent) {
    const float distance = DistanceTo(opponent);
    // Between the two limits nothing moves, which keeps the figure from trembling around a single
    // distance. With the defaults it steps forward at 2.5 m and back at 1.2 m. Act() has turned it
    // to the opponent before, so forward leads there.
    if (distance > optimalDistanceMax) CorrectDistance(optimalDistanceShiftSpeed, distance);
    if (distance < optimalDistanceMin) CorrectDistance(-optimalDistanceShiftSpeed, distance);
}

void FightingFigure::CorrectDistance(float speed, float) {
    Host()->Move(StepForward(speed), Space::World);
}

bool FightingFigure::MoveByKeys() {
    if (!movingByKeys) return false;
    const Vector3 way(InputWrapper::GetAxis("Horizontal"), 0, InputWrapper::GetAxis("Vertical"));
    Host()->Move(way * (moveSpeed * Clock::FrameTime()));
    return way != Vector3::Zero;
}

void FightingFigure::FollowState() {
    if (state == State::none || state == State::block) return;
    if (state == State::idle) {
        HandleControlls();
        if (MoveByKeys()) DoWalking();
        // Comes last, so an answer to the opponent replaces an attack begun in this same frame.
        ReactToOpponent();
    } else if (state == State::walking) {
        // Goes idle before the controls are read, or it would overwrite a move that they start.
        if (!MoveByKeys()) DoIdle();
        HandleControlls();
    }
    if (!anim->IsPlaying()) DoIdle();
}

DESCRIBE(FightingFigure::AnimationInfo) {
    FIELDS(animClip, sfxClip, actionPosition, particle, actionDelay, isAHit, hardPlay);
}
DESCRIBE(FightingFigure, Component) {
    FIELDS(movingByKeys, controlsByKeys, shapeByKeys, changeShapeFactor, anim, skinnedMesh, useBlendShapes, autoPlay);
    FIELDS(optimalDistanceMin, optimalDistanceMax, optimalDistanceShiftSpeed, distanceRange, damageShiftSpeed,
           damageShiftDistance);
    FIELDS(hitAnimInfo, dodgeAnimInfo, damageAnimInfo, specialHitAnimInfo, idleAnimInfo, idleWalkAnimInfo);
}
