#include "game/delivery/vehicle/RailcarController.h"
#include "engine/core/Clock.h"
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
    RollAside(metres);

    const float wheelbase = std::fmax(onPath.initialDistanceBetweenAnchorPoints, 0.5f);
    const float turn = std::atan((aside.front - aside.rear) / wheelbase) * ToDegrees;
    const auto place = [&](SceneObject* part, float x) {
        const Vector3 at = part->LocalPosition();
        part->SetLocalPosition({x, at.y, at.z});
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
    bodyAngles.y = turn;
    if (tc->linesApart > 0) HopOverRails();
    body.SetLocalAngles(bodyAngles + Vector3::Forward * (outwards * turn));
}

/// Highest halfway from one line to the next.
void RailcarController::HopOverRails() {
    constexpr float height = 0.8f, onTheRails = 0.06f;  // metres
    const float up = height * std::fabs(std::sin(Pi * aside.Middle() / tc->linesApart));
    if (up > onTheRails) SetBump(std::fmax(up, currentBumpHeight));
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
        float goal = isDriving && most > 0 ? angle / most * tc->steerRoom : 0;
        if (tc->linesApart > 0) goal = std::round(goal / tc->linesApart) * tc->linesApart;
        aside.front = Lerp(aside.front, goal, Followed(metres, swerve));
    }
    aside.rear = Lerp(aside.rear, aside.front, Followed(metres, onPath.initialDistanceBetweenAnchorPoints));
}
