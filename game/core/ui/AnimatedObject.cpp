/*
 * Runs the clock of a tween: Enable sets time and direction, OnUpdate advances the time and hands
 * it to SetAnimation, and Finish applies the last pose, raises the end event and stops. The time
 * counts up in both directions; a reversed run is mirrored against animDuration just before
 * posing. Init saves the start pose that the curves build on, so the methods that start, stop or
 * pose the tween go through it first. Chained tweens are started, stopped and posed along with
 * this one.
 */
#include "game/core/ui/AnimatedObject.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics2d/Body2D.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Text3D.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiGroup.h"
#include "game/vehicles/damage/CarPart.h"

using namespace engine;

void AnimatedObject::Init() {
    if (isReady) return;
    // Set before the work is done, because SetAnimation at the end calls Init again and would
    // otherwise never return.
    isReady = true;
    isAnimating = false;
    // These must be read before the first pose is applied, or the curves would build on an object
    // that has already been moved.
    defaultLocalPosition = Host()->LocalPosition();
    defaultLocalRotation = Host()->LocalAngles();
    defaultLocalScale = Host()->LocalScale();
    rect = UiRect::Of(Host());
    if (rect)
        defaultSizeDelta = rect->ExtraSize();
    else
        useSizeDelta = false;
    // Has to come before the first pose below, since it may replace deltaStartTime and draws the
    // phases the rotation uses.
    DrawPhases();
    if (lastLocalPositionPoint) {
        const Vector3 end = lastLocalPositionPoint->LocalPosition();
        if (!xPositionCurveAdd.keys.empty()) xPositionCurveAdd.keys.back().value = end.x;
        if (!yPositionCurveAdd.keys.empty()) yPositionCurveAdd.keys.back().value = end.y;
    }
    if (useAlpha) FindFaded();
    if (useObjectState) FindGraphics();
    SetAnimation(deltaStartTime);
}

void AnimatedObject::DrawPhases() {
    Random& random = Random::Shared();
    // Phases keep clear of both ends of the curve: with a duration of 2 they lie between 0.05 and
    // 1.9.
    for (int axis = 0; axis < 3; ++axis) axisRandomizer[axis] = random.Range(0.05f, 0.95f * animDuration);
    if (useRandomDeltaStartTime) deltaStartTime = random.Range(0.0f, animDuration);
}

void AnimatedObject::FindFaded() {
    // The choice follows spriteRenderersParent alone and overwrites whatever the field held. In
    // group mode an assigned group is kept; otherwise the host's own is used, or added if it has
    // none.
    useCanvasGroup = !spriteRenderersParent;
    if (useCanvasGroup) {
        if (!canvasGroup) canvasGroup = Host()->GetOrAdd<UiGroup>();
        return;
    }
    // Inactive objects are included, so that sprites switched on later fade with the rest.
    for (auto* sprite : spriteRenderersParent->AllBelow<SpriteRenderer>(Inactive::Include))
        spriteRenderers.push_back(sprite);
    for (auto* text : spriteRenderersParent->AllBelow<Text3D>(Inactive::Include)) textMeshes.push_back(text);
}

void AnimatedObject::FindGraphics() {
    graphics.clear();
    // Graphics below the two state objects are left out, as those objects are switched as a whole.
    // Disabling the ones below stateObjectOpposite would hide them just when that object is shown.
    for (UiGraphic* graphic : AllBelow<UiGraphic>(Inactive::Include))
        if (!graphic->Host()->IsBelow(stateObject) && !graphic->Host()->IsBelow(stateObjectOpposite))
            graphics.push_back(graphic);
}

void AnimatedObject::Enable(bool revers, float startAnimTime) {
    Init();
    // A call for the other direction still passes, so a running tween can be turned round.
    if (startOnlyWhenNotPlaying && isAnimating && isReversing == revers) return;
    // When the host is itself one of the state objects, an earlier run may have left it inactive.
    if (useObjectState) Host()->SetActive(true);
    const bool isOnTheWay = isAnimating && startAnimTime < 0.001f;
    // Turning round keeps the visible pose: with a duration of 2, a forward run at 0.5 gets the
    // time 1.5, which reversed shows 2 - 1.5 = 0.5. A reversed run asked to reverse again restarts
    // at the end of the curves. In the remaining cases it starts at deltaStartTime plus the time
    // asked for.
    if (isOnTheWay && isReversing != revers)
        animTime = animDuration - animTime;  // turns round where it is
    else if (isOnTheWay && revers)
        animTime = 0;
    else
        animTime = deltaStartTime + startAnimTime;
    isAnimating = true;
    isReversing = revers;
    // The chain gets 0 instead of startAnimTime, so each tween starts from its own deltaStartTime
    // or turns round by itself.
    for (const auto& anim : animsToEnableDisable)
        if (anim) anim->Enable(revers, 0);
    (revers ? OnAnimationRevertStartEvent : OnAnimationStartEvent).Raise();
}

void AnimatedObject::OnUpdate() {
    // Waiting for a finger only holds the time; the tween still counts as animating.
    if (!isAnimating || (animateOnlyOnInput && !Input::Pointer().held)) return;
    // A reversed run uses game time even with useIndependentTime, so it stands still while game
    // time does.
    const bool usesRealTime = useIndependentTime && !isReversing;
    animTime += (usesRealTime ? Clock::UnscaledFrameTime() : Clock::FrameTime()) * Speed();
    if (animTime > animDuration) {
        if (!loop) return Finish();
        // Wrapping keeps the overshoot: 2.1 with a duration of 2 goes on at 0.1, not at
        // deltaStartTime.
        ClampAnimTime();
    }
    SetAnimation(isReversing ? animDuration - animTime : animTime);
}

void AnimatedObject::Finish() {
    // The last step overshoots the end, so the exact end pose is set here. A reversed run ends at
    // deltaStartTime, not at 0.
    SetAnimation(isReversing ? deltaStartTime : animDuration);
    (isReversing ? OnAnimationRevertEndEvent : OnAnimationEndEvent).Raise();
    // Clears the flags only after the event, so listeners can still read the direction.
    Disable();
}

void AnimatedObject::Disable(bool setStartPos) {
    isAnimating = isReversing = false;
    for (const auto& anim : animsToEnableDisable)
        if (anim) {
            // Chained tweens are left at the end of their curves, unless setStartPos moves them
            // afterwards.
            anim->SetAnimation(anim->animDuration);
            anim->Disable();
        }
    if (setStartPos) SetStartPosition();
}

void AnimatedObject::SetStartPosition() {
    StopAt(deltaStartTime);
}
void AnimatedObject::SetEndPosition() {
    StopAt(animDuration);
}

void AnimatedObject::StopAt(float t) {
    Init();
    isAnimating = isReversing = false;
    animTime = deltaStartTime;
    SetAnimation(t);
    // The chain is posed at this tween's t, not at a start or end time of its own.
    for (const auto& anim : animsToEnableDisable)
        if (anim) anim->SetAnimation(t);
}

void AnimatedObject::OnEnable() {
    // The exchange uses up the permission to wait, so the call made 1/60 of a second later goes on
    // to Init. Until then the object can still be placed, and Init saves the place it ends up in.
    if (delayInitForInstantiateObjects && !isReady && std::exchange(canDelayInitForInstantiateObjects, false))
        return CallAfter(1 / 60.0, &AnimatedObject::OnEnable);
    Init();
    if (showOnEnableDisable) Enable();
}

void AnimatedObject::OnDisable() {
    if (showOnEnableDisable) {
        // If the host is a state object, its own switching may have led here. Going back to the
        // start pose would run the state curve again and could switch the host while it is being
        // turned off.
        const bool switchesItself = useObjectState && (stateObject == Host() || stateObjectOpposite == Host());
        Disable(!switchesItself);
    } else if (isAnimating && !animateWhenDisabled) {
        Disable();
    }
}

void AnimatedObject::SetLoop(bool on) {
    loop = on;
    if (!on) ClampAnimTime();
}

void AnimatedObject::ClampAnimTime() {
    // Wraps rather than cuts off: 5 with a duration of 2 becomes 1.
    animTime = Remainder(animTime, animDuration);
}

void AnimatedObject::SetDeltaStartTime(float seconds) {
    deltaStartTime = Remainder(seconds, animDuration);
}

float AnimatedObject::Speed() {
    // The speed is settled at the first call and kept for later runs. After that, writing to the
    // speed field changes nothing; use SetSpeed.
    if (std::exchange(canRandSpeed, false))
        randSpeed = speedRandEnd > 0.001f ? Random::Shared().Range(speed, speedRandEnd) : speed;
    return randSpeed;
}

void AnimatedObject::SetSpeed(float value) {
    // Cancels a draw that has not happened yet, which would otherwise replace the value given
    // here.
    canRandSpeed = false;
    speed = randSpeed = value;
}

void AnimatedObject::CollectAnimsToEnableDisableFromChilds() {
    animsToEnableDisable.clear();
    for (auto* anim : AllBelow<AnimatedObject>(Inactive::Include))
        if (anim != this) animsToEnableDisable.push_back(anim);
}

void AnimatedObject::CollectObjectStateFromChilds() {
    // Goes by child order alone: the first child shows while the curve is at least 0.5, the second
    // while it is below.
    stateObject = Host()->Child(0);
    stateObjectOpposite = Host()->Child(1);
}

DESCRIBE(AnimatedObject, Component) {
    // axisRandomizer and graphics are absent from these lists; Init fills them in.
    FIELDS(delayInitForInstantiateObjects, canDelayInitForInstantiateObjects, speed, speedRandEnd, animDuration,
           useRandomDeltaStartTime, deltaStartTime, loop, useIndependentTime, globalCurveMultiplier,
           showOnEnableDisable, startOnlyWhenNotPlaying, animateWhenDisabled, animateOnlyOnInput, additionalNodes,
           additionalRects, animsToEnableDisable);
    FIELDS(usePosition, useOppositePosition, xPositionCurveAdd, yPositionCurveAdd, positionCurveMultiplier,
           lastLocalPositionPoint, useRotation, useRotateX, useRotateY, useRotateZ, useOppositeRotation,
           useRadomAxisRotation, rotationCurveAdd, rotationCurveMultiplier);
    FIELDS(useScale, useOppositeScale, useScaleX, useScaleY, useScaleZ, scaleCurve, scaleCurveMultiplier, useSizeDelta,
           useOppositeSizeDelta, useSizeDeltaX, useSizeDeltaY, sizeDeltaCurveX, sizeDeltaCurveY,
           sizeDeltaCurveMultiplier, useAlpha, useOppositeAlpha, alphaCurve, alphaCurveMultiplier,
           spriteRenderersParent, useCanvasGroup, canvasGroup);
    FIELDS(useObjectState, stateObject, stateObjectOpposite, stateCurve, useExplosionState, explosionPositionObject,
           explostionAlsoKinematics, explostionUnparentObjects, explostionSetConvex, explosionThrowObjects2D,
           explosionThrowObjects, explosionThrowCarParts, explosionForce, explosionRadius, explosionStateCurve);
    FIELDS(OnAnimationStartEvent, OnAnimationEndEvent, OnAnimationRevertStartEvent, OnAnimationRevertEndEvent);
    // Overloads share one name, so the cast picks the one meant. The form with both direction and
    // start time is not offered.
    OPERATION_AS(Enable, static_cast<void (AnimatedObject::*)()>(&AnimatedObject::Enable));
    OPERATION_AS(Enable, static_cast<void (AnimatedObject::*)(bool)>(&AnimatedObject::Enable));
    OPERATION_AS(Enable, static_cast<void (AnimatedObject::*)(float)>(&AnimatedObject::Enable));
    OPERATION_AS(EnableRewers, static_cast<void (AnimatedObject::*)()>(&AnimatedObject::EnableRewers));
    OPERATION_AS(EnableRewers, static_cast<void (AnimatedObject::*)(float)>(&AnimatedObject::EnableRewers));
    OPERATION_AS(Disable, static_cast<void (AnimatedObject::*)()>(&AnimatedObject::Disable));
    OPERATION_AS(Disable, static_cast<void (AnimatedObject::*)(bool)>(&AnimatedObject::Disable));
    OPERATIONS(SetStartPosition, SetEndPosition, SetAnimation, EnableLoop, DisableLoop, SetSpeed);
}
