/*
 * Lets a part of the car come off in stages. Its joints are unbreakable until OnJumpDelay or a
 * lost neighbour gives them brakeForce; a break then weakens the joints that remain, and when none
 * is left the part frees those in partsToEnable and fades out. Losing an obligatory part also ends
 * the run.
 */
#include "game/vehicles/car_2d/Part2D.h"

#include <limits>

#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/car_2d/FadeAway.h"

using namespace engine;

void Part2D::OnCreate() {
    for (Joint2D* joint : GetAll<Joint2D>()) myJoints.emplace_back(joint);
    mySprite = Get<SpriteRenderer>();
    coll2D = Get<Collider2D>();
    rigid2D = Get<Body2D>();
    myCarController = Above<CarController>();
}

void Part2D::OnStart() {
    if (myCarController) myCarController->OnJumpDelay.Subscribe(this, &Part2D::HandleJumpDelay);
    SetBreakForce(std::numeric_limits<float>::infinity());
}

bool Part2D::IsColliderEnabled() const {
    return coll2D && coll2D->IsEnabled();
}

void Part2D::EnableCollider(bool state) {
    if (coll2D) coll2D->SetEnabled(state);
}

void Part2D::SetBreakForce(float force) const {
    for (const auto& joint : myJoints)
        if (joint) joint->breakForce = force;
}

void Part2D::HandleJumpDelay() {
    if (coll2D) coll2D->material = physicMaterialAfterJump;
    if (enabledOnStart) SetBreakForce(brakeForce);
}

void Part2D::EnablePart() {
    if (rigid2D) rigid2D->type = Body2D::Type::Dynamic;
    SetBreakForce(brakeForce);
}

// Also true for a part that never had a joint.
bool Part2D::AllJointsAreBreaked() const {
    return std::ranges::none_of(myJoints, [](const auto& joint) { return bool(joint); });
}

void Part2D::OnJointBreak2D(Joint2D&) {
    if (mySprite) ++mySprite->sortingOrder;
    StartRoutine(WeakenOtherJoints());
}

Routine Part2D::WeakenOtherJoints() {
    co_await RealSeconds(0.5);
    if (!AllJointsAreBreaked()) {
        // A break leaves the other joints a tenth: 500 drops to 50, after the next break to 5, so
        // a half-torn part soon follows.
        for (const auto& joint : myJoints)
            if (joint) joint->breakForce *= 0.1f;
        co_return;
    }
    StartRoutine(DisableAfterDelay());
    for (const auto& part : partsToEnable)
        if (part) part->EnablePart();
    // GameOver acts only on an enabled car, so a part lost after the run changes nothing.
    if (isObligatory && myCarController) myCarController->GameOver(false);
}

Routine Part2D::DisableAfterDelay() {
    co_await RealSeconds(2.5);
    EnableCollider(false);
    if (mySprite)
        co_await FadeAway(mySprite);
    else
        Host()->SetActive(false);
}

DESCRIBE(Part2D, Component) {
    FIELDS(brakeForce, partsToEnable, isObligatory, enabledOnStart, physicMaterialAfterJump);
}
