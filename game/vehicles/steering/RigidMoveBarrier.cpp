/*
 * Shows a barrier at either edge of the steering band and sets its alpha from the vehicle's
 * sideways position. The sprites and lines are gathered once at creation; afterwards each update
 * works out a nearness for each side and colours its parts through alphaCurve. Hiding also
 * disables the component, so updates stop until it is shown again.
 */
#include "game/vehicles/steering/RigidMoveBarrier.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/render/effects/Line.h"
#include "game/vehicles/ShareOf.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"
#include "game/vehicles/car/VehicleMotion.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"

using namespace engine;

void RigidMoveBarrier::OnCreate() {
    left = PartsOf(leftBarrier);
    right = PartsOf(rightBarrier);
}

void RigidMoveBarrier::OnStart() {
    // Hiding comes before the base start, so that whatever that start shows is not hidden again.
    Hide();
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &RigidMoveBarrier::EndGame);
    VehicleFollower::OnStart();
}

RigidMoveBarrier::Side RigidMoveBarrier::PartsOf(SceneObject* barrier) {
    Side side{barrier, {}, {}, 0};
    // A missing barrier leaves an empty side, which the later loops pass over.
    if (!barrier) return side;
    // Inactive parts count as well, because a barrier may be switched off when this runs.
    for (auto* sprite : barrier->AllBelow<SpriteRenderer>(Inactive::Include)) side.sprites.emplace_back(sprite);
    for (auto* line : barrier->AllBelow<Line>(Inactive::Include)) side.lines.emplace_back(line);
    return side;
}

void RigidMoveBarrier::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    VehicleFollower::SelectedCar(settings);
    // Vehicles without sideways steering get no barriers.
    SetShown(rwd && rwd->Get<RigidMoveOnInput>());
}

void RigidMoveBarrier::SetShown(bool on) {
    SetEnabled(on);
    // Both sides go back to the alpha for a share of 0, so that no old glow appears when they are
    // shown again.
    SetSpritesAlpha(0, true);
    SetSpritesAlpha(0, false);
    for (const Side* side : {&left, &right})
        if (side->barrier) side->barrier->SetActive(on);
}

void RigidMoveBarrier::OnUpdate() {
    if (!rwd) return;
    if (rwd->braking) return Hide();
    ShowNearness(left);
    ShowNearness(right);
}

void RigidMoveBarrier::ShowNearness(Side& side) {
    if (!side.barrier) return;
    // Each side compares with its own x, so the left barrier's negative x goes with a vehicle left
    // of the middle.
    side.nearness = ShareOf(VehicleMotion::WorldPos().x, side.barrier->Position().x, side.nearness);
    SetSpritesAlpha(side.nearness, &side == &left);
}

void RigidMoveBarrier::UpdateBarrierPositions(float minMaxRange) {
    const auto place = [](SceneObject* barrier, float x) {
        if (barrier) barrier->SetPosition({x, barrier->Position().y, barrier->Position().z});
    };
    // The band lies evenly around x = 0: a range of 9 puts the barriers at -9 and 9.
    place(leftBarrier, -minMaxRange);
    place(rightBarrier, minMaxRange);
}

void RigidMoveBarrier::SetSpritesAlpha(float alphaFactor, bool isLeft) {
    // The alpha in barrierColor is overwritten on each call; its red, green and blue stay as set.
    barrierColor.a = alphaCurve.Evaluate(alphaFactor);
    const Side& side = isLeft ? left : right;
    for (SpriteRenderer* sprite : side.sprites)
        if (sprite) sprite->color = barrierColor;
    for (Line* line : side.lines)
        if (line) line->startColor = line->endColor = barrierColor;
}

DESCRIBE(RigidMoveBarrier, Component) {
    FIELDS(barrierColor, alphaCurve, leftBarrier, rightBarrier);
    OPERATIONS(Show, Hide, UpdateBarrierPositions, SetSpritesAlpha);
}
