#include "game/delivery/vehicle/RailcarController.h"
#include "engine/core/Clock.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/plane/PlaneThrottleButton.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

/// The share of a distance that an axle makes up for on its way, when another one leads it.
static float Followed(float metres, float distance) {
    return 1 - std::exp(-metres / std::fmax(distance, 0.5f));
}

void RailcarController::SteerAside() {
    constexpr float longestStep = 5;  // metres; a longer one is no driving
    const float metres = std::fmin(Distance(Position(), lastPlace), longestStep);
    lastPlace = Position();
    if (tc->linesApart > 0) {
        HopAside();
    } else {
        RollAside(metres);
        FlyOn();
    }

    if (!lean.rotateBodyAtAcceleration) EaseShaking();
    const float wheelbase = std::fmax(onPath.initialDistanceBetweenAnchorPoints, 0.5f);
    const float turn = std::atan((aside.front - aside.rear) / wheelbase) * ToDegrees;
    const auto place = [&](SceneObject* part, float x) {
        const Vector3 at = part->LocalPosition();
        part->SetLocalPosition({x, at.y + hop.height - hop.lastHeight, at.z});
    };
    SceneObject &frontAxle = *chassis.railwayAnchorPoints.at(0), &rearAxle = *chassis.railwayAnchorPoints.at(1);
    place(&frontAxle, aside.front);
    place(&rearAxle, aside.rear);
    if (towbar.wheelVehicleTowbar) place(towbar.wheelVehicleTowbar, aside.front);
    for (SceneObject* wheel : frontWheelsParents)
        if (wheel) wheel->Turn(Vector3::Up, 2 * turn);

    constexpr float outwards = 0.8f;  // degrees of roll for each one of turning
    SceneObject& body = *chassis.railwayMeshTransform;
    place(&body, aside.Middle());
    if (tc->linesApart > 0 || hop.height > 0 || hop.lastHeight > 0)
        body.SetLocalPosition(
            {aside.Middle(), defaultBodyLocalPosY + currentBumpHeight + hop.height, body.LocalPosition().z});
    hop.lastHeight = hop.height;
    bodyAngles.y = turn;
    body.SetLocalAngles(bodyAngles + Vector3::Forward * (outwards * turn) + hop.Tilt() + Shaking());
}

Vector3 RailcarController::Hop::Tilt() const {
    constexpr float swing = 9, roll = -14;  // degrees
    const float nose = leap > 0 ? -16 : -7;
    const float side = leap > 0 ? 0 : Sign(to - from), middle = std::sin(Pi * share);
    return share < 1 ? Vector3(nose * std::sin(2 * Pi * share), side * swing * middle, side * roll * middle)
                     : Vector3::Zero;
}

/// The first unit jumps to the line that the player chooses, each other one after the one before it. At a stop all are
/// back on the middle line.
void RailcarController::HopAside() {
    constexpr float seconds = 0.45f, height = 1.7f, nextFollowsAt = 0.35f;
    float goal = 0;
    if (prevRailcar) {
        goal = prevRailcar->hop.share > nextFollowsAt ? prevRailcar->hop.to : hop.to;
    } else if (tc->trainMoveState == TrainContainer::TrainMoveState::autoAcceleration) {
        const float angle = GetPlaneSteerAngle(), most = ptb ? ptb->maxSteerAngle : 0;
        if (most > 0) goal = std::round(angle / most * tc->steerRoom / tc->linesApart) * tc->linesApart;
    }
    if (hop.share < 1) {
        hop.share = std::fmin(hop.share + Clock::FrameTime() / seconds, 1);
        if (hop.share == 1) LandOnRails();
    } else if (goal != hop.to) {
        hop.from = hop.to;
        hop.to = goal;
        hop.share = 0;
    }
    aside.front = aside.rear = Lerp(hop.from, hop.to, SmoothStep(0, 1, hop.share));
    hop.height = 4 * height * hop.share * (1 - hop.share);
}

void RailcarController::LandOnRails() {
    constexpr float bounce = 0.35f, gauge = 0.75f;  // metres; the latter from the middle to a rail
    constexpr int sparks = 9;                       // from each wheel
    SetBump(bounce);
    if (!tc->MAIN_TRAIN) return;
    if (!prevRailcar) PlaySfx(SfxClipType::hitmetal);
    const auto* game = TrainGameManager::Instance();
    if (!game || !game->landingSparks) return;
    for (SceneObject* axle : chassis.railwayAnchorPoints)
        for (const float side : {-gauge, gauge})
            game->landingSparks->Emit({.position = axle->PointToWorld({side, 0, 0})}, sparks);
}

void RailcarController::Leap(float height) {
    hop.leap = height;
    hop.share = 0;
}

/// Up from a ramp and down again, each unit after the one before it.
void RailcarController::FlyOn() {
    constexpr float gravity = 20, nextFollowsAt = 0.3f, bounce = 0.5f;  // metres and seconds; a share; metres
    if (hop.leap == 0 && prevRailcar && prevRailcar->hop.leap > 0 && prevRailcar->hop.share > nextFollowsAt)
        Leap(prevRailcar->hop.leap);
    if (hop.leap == 0) return;
    hop.share = std::fmin(hop.share + Clock::FrameTime() / std::sqrt(8 * hop.leap / gravity), 1);
    hop.height = 4 * hop.leap * hop.share * (1 - hop.share);
    if (hop.share < 1) return;
    hop.leap = 0;
    if (lean.rotateBodyAtAcceleration) SetBump(bounce);  // another body would stay up there
    if (tc->MAIN_TRAIN && !prevRailcar) PlaySfx(SfxClipType::universalHit2);
}

/// The rear axle swings after the front one and past it.
void RailcarController::SlideRear(float metres) {
    constexpr float pull = 30, grip = 4.5f, fast = 9;           // the last one in metres per second
    constexpr float smoking = 0.7f, nextPuff = 1.4f, half = 1;  // metres
    const float time = std::fmin(Clock::FrameTime(), metres / fast), before = aside.front - aside.rear;
    aside.rearSpeed += (before * pull - aside.rearSpeed * grip) * time;
    aside.rear += aside.rearSpeed * time;
    const auto* game = TrainGameManager::Instance();
    if (std::fabs(aside.front - aside.rear) < smoking || tc->IsInTheAir() || !game || !game->tyreSmoke) {
        aside.smoked = 0;
        return;
    }
    if (aside.smoked == 0) PlaySfx(SfxClipType::burnout);
    aside.smoked += metres;
    if (aside.smoked < nextPuff) return;
    aside.smoked -= nextPuff;
    for (const float side : {-half, half})
        game->tyreSmoke->Emit({.position = chassis.railwayAnchorPoints.at(1)->PointToWorld({side, 0, 0})}, 1);
}

/// The first axle goes where the player steers, each other one after the axle before it. At a stop all are back in the
/// middle of the road.
void RailcarController::RollAside(float metres) {
    const bool isDriving = tc->trainMoveState == TrainContainer::TrainMoveState::autoAcceleration;
    if (!isDriving) metres += 3 * Clock::FrameTime();  // what is left when it stands
    constexpr float swerve = 4.5f;                     // metres
    if (prevRailcar) {
        aside.front = Lerp(aside.front, prevRailcar->aside.rear, Followed(metres, swerve / 2));
    } else {
        const float angle = GetPlaneSteerAngle(), most = ptb ? ptb->maxSteerAngle : 0;
        const float goal = isDriving && most > 0 ? angle / most * tc->steerRoom : 0;
        aside.front = Lerp(aside.front, goal, Followed(metres, swerve));
        if (tc->slides) return SlideRear(metres);
    }
    aside.rear = Lerp(aside.rear, aside.front, Followed(metres, onPath.initialDistanceBetweenAnchorPoints));
}
