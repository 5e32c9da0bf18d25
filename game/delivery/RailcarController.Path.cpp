/*
 * Finds where on the route a railcar's axles stand at the start, then lays the railcar on the
 * route each frame. The copies of the path are shifted in time until their distances match those
 * of the vehicle; the body then goes midway between the first two, and the axles turn with them.
 * CopyPath has to come before both searches, and the front copy has to be placed before the rear
 * one.
 */
#include "game/delivery/RailcarController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "game/delivery/PlaneManualFlight.h"
#include "game/delivery/TrainContainer.h"

using namespace engine;

/// One copy of the path for each anchor point; the vehicle plays them all at one speed, so the distances last.
void RailcarController::CopyPath() {
    SceneObject* path = tc->railcarAnimationTemplate;
    for (size_t i = 0; i < railwayAnchorPoints.size(); ++i) {
        SceneObject* copy = Copy(path, path->Parent());
        auto* player = copy->Get<ClipPlayer>();
        ClipState* state = player->State("Anim");
        player->Play("Anim");
        // Speed 0 keeps the clip from running on by itself. Sample applies the time that was set
        // at once, so the searches below can measure real positions.
        state->speed = 0;
        state->SetNormalizedTime(tc->currentInitAnimationNormalizedTime);
        player->Sample();
        animationPoints.push_back(copy);
        animations.push_back(player);
        animationStates.push_back(state);
    }
}

// Moves one copy in time until the distance meets the goal; returns 0, or the number of the loop
// that ran out of steps. The first loop goes back by 0.01 s until the goal is reached, the second
// forward by 0.001 s until it is no longer exceeded: from 5 s, with the goal met at 4.437 s, they
// stop at 4.43 and 4.437.
template <class Distance>
int RailcarController::FindPathTime(size_t copy, double startTime, float goal, Distance distance) {
    static constexpr int MaxSteps = 10000;
    ClipState& state = *animationStates[copy];
    double time = startTime;
    const auto step = [&](double seconds) {
        state.SetTime(float(time += seconds));
        animations[copy]->Sample();
    };
    int back = 0, forward = 0;
    do step(-0.01);
    while (distance() < goal && ++back < MaxSteps);
    do step(0.001);
    while (distance() > goal && ++forward < MaxSteps);
    return back == MaxSteps ? 1 : forward == MaxSteps ? 2 : 0;
}

void RailcarController::UpdateAnimation0_PointStartPosition() {
    // The previous railcar must have placed its rear copy already, as both the target point and
    // the starting time come from it.
    const SceneObject& previousRear = *prevRailcar->animationPoints.at(1);
    const int failedPhase =
        FindPathTime(0, prevRailcar->animationStates.at(1)->Time(), animationPoints_PrevToCurrent_optimalDistance,
                     [&] { return Distance(animationPoints[0]->Position(), previousRear.Position()); });
    if (failedPhase)
        Log::Error("EDITOR [Dunmir] UpdateAnimation0 Phase " + std::to_string(failedPhase) +
                   " ::: licznik for dobiegł do końca, więc czas animacji nie jest poprawnie ustawiony");
}

void RailcarController::UpdateAnimation1_PointStartPosition() {
    // Starts at the time of the front copy, since the rear one can only lie behind it.
    FindPathTime(1, animationStates.at(0)->Time(), initialDistanceBetweenAnchorPoints,
                 [&] { return Distance(animationPoints[0]->Position(), animationPoints[1]->Position()); });
}

// Each frame

void RailcarController::OnLateUpdate() {
    // Before Init there are no copies and no container to work with.
    if (animationPoints.size() < 2 || !tc) return;
    if (isFirstRailcar && useRaycast) UpdateRaycastForward();
    const auto* game = TrainGameManager::Instance();
    const bool fliesFreely = (isAPlaneVehicle || isABoatVehicle) && planeManualFlight && game &&
                             game->planeFlightMode == TrainGameManager::PlaneFlightMode::FreeFlight;
    fliesFreely ? planeManualFlight->UpdateFreeFlight() : UpdateRailcarPositionAndRotation();
}

void RailcarController::UpdateRailcarPositionAndRotation() {
    const SceneObject &front = *animationPoints.at(0), &rear = *animationPoints.at(1);
    const Vector3 direction = Normalized(front.Position() - rear.Position());
    const Vector3 position = (front.Position() + rear.Position()) / 2 + Vector3::Up * positionYCorrection;
    Quaternion rotation = Slerp(front.Rotation(), rear.Rotation(), 0.5f);
    // Pitch and yaw follow the line between the two points and just the roll comes from the path.
    // If the points coincide there is no direction, and the present rotation stands in.
    if (updateRailcarLeanRotation) {
        const Vector3 ahead = (direction == Vector3::Zero ? Rotation() : Quaternion::Look(direction)).Angles();
        rotation = Quaternion::Euler(ahead.x, ahead.y, rotation.Angles().z);
    }
    Host()->SetPose(position, rotation);

    if (isAPlaneVehicle || isABoatVehicle)
        tc->currentTurnAngleRaw = NormalizeAngle(front.Angles().y);
    else if (isAWheelVehicle && disableFrontWheelsIfIsFirstTrailerAfterLocomotive)
        TurnTrailerAxles();
    else if (isAWheelVehicle)
        TurnRoadAxles();
    else if (updateAnchorPointsRotation)
        TurnBogies();
}

/// Pitch and roll of the path; the axle doesn't steer.
static void TiltAxle(SceneObject& axle, const SceneObject& path) {
    const Vector3 angles = path.Angles();
    axle.SetAngles({angles.x, axle.Angles().y, angles.z});
}

void RailcarController::TurnTrailerAxles() {
    SceneObject &frontAxle = *railwayAnchorPoints.at(0), &rearAxle = *railwayAnchorPoints.at(1);
    if (!disableFirstAnchorObject) frontAxle.SetRotation(animationPoints[0]->Rotation());
    if (rotateRearAxleWheelVehicle)
        rearAxle.SetRotation(animationPoints[1]->Rotation());
    else
        TiltAxle(rearAxle, *animationPoints[1]);
    // The towbar steers with the front axle, so it has to come after the axle has turned.
    if (wheelVehicleTowbar) wheelVehicleTowbar->SetLocalRotation(frontAxle.LocalRotation());
}

void RailcarController::TurnRoadAxles() {
    for (SceneObject* wheel : frontWheelsParents)
        if (wheel) wheel->SetRotation(animationPoints[0]->Rotation());
    if (!frontWheelsParents.empty()) ReadTurnAngle(*frontWheelsParents.front());
    TiltAxle(*railwayAnchorPoints.at(1), *animationPoints[1]);
    if (!busBendTransform) return;
    const Vector3 angles = busBendTransform->LocalAngles();
    // The smoothed angle lags behind the raw one, so the bend first goes the other way: at a raw
    // angle of 30 it is -9.9 while the smoothed one is still 0, and 20.1 once that has caught up.
    const float bend = Clamp(tc->currentTurnAngle - 0.33f * tc->currentTurnAngleRaw, -35.0f, 35.0f);
    busBendTransform->SetLocalAngles({angles.x, bend, angles.z});
}

void RailcarController::TurnBogies() {
    for (size_t i = 0; i < railwayAnchorPoints.size(); ++i)
        railwayAnchorPoints[i]->SetRotation(animationPoints[i]->Rotation());
    if (IsLocomotive()) ReadTurnAngle(*railwayAnchorPoints.at(0));
}

void RailcarController::ReadTurnAngle(const SceneObject& wheel) {
    // The container is shared by the whole train, and just the player's own train may report its
    // steering.
    if (!tc->MAIN_TRAIN) return;
    tc->currentTurnAngleRaw = NormalizeAngle(wheel.LocalAngles().y);
    tc->currentTurnAngle = Lerp(tc->currentTurnAngle, tc->currentTurnAngleRaw, Clock::FrameTime() * 0.5f);
}
