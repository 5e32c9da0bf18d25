/*
 * Keeps a unit on the track with copies of an animated path whose sampled poses stand for the
 * axles. CopyPath makes the copies, then two searches set their times: the front copy against the
 * rear copy of the previous unit, the rear copy against the front one. That order is needed, and
 * it runs from the first unit backwards. From then on OnLateUpdate puts the body midway between
 * copies 0 and 1 and turns the axles to match.
 */
#include "game/delivery/vehicle/RailcarController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "game/delivery/driving/DrivingBoard.h"
#include "game/delivery/plane/PlaneFlight.h"
#include "game/delivery/vehicle/TrainContainer.h"

using namespace engine;

/// One copy of the path for each anchor point; the vehicle plays them all at one speed, so the distances last.
void RailcarController::CopyPath() {
    SceneObject* path = tc->railcarAnimationTemplate;
    for (size_t i = 0; i < chassis.railwayAnchorPoints.size(); ++i) {
        SceneObject* copy = Copy(path, path->Parent());
        auto* player = copy->Get<ClipPlayer>();
        ClipState* state = player->State("Anim");
        player->Play("Anim");
        // At speed 0 the clip doesn't run by itself. Sample then takes up the pose at once, as the
        // searches measure positions right afterwards.
        state->speed = 0;
        state->SetNormalizedTime(tc->currentInitAnimationNormalizedTime);
        player->Sample();
        // The three lists share the index of the anchor point: 0 is the front, 1 the rear.
        onPath.animationPoints.push_back(copy);
        onPath.animations.push_back(player);
        onPath.animationStates.push_back(state);
    }
}

// Searches in two passes: steps of 0.01 s back until the distance is no longer below the goal,
// then steps of 0.001 s forward until it is no longer above. For a goal of 5 the first pass may
// stop at 5.04 and the second at 4.999. The step limit ends a search that can't succeed; the
// result is 1 if the way back used it up, 2 if the way forward did, else 0.
template <class Distance>
int RailcarController::FindPathTime(size_t copy, double startTime, float goal, Distance distance) {
    static constexpr int MaxSteps = 10000;
    ClipState& state = *onPath.animationStates[copy];
    double time = startTime;
    const auto step = [&](double seconds) {
        state.SetTime(float(time += seconds));
        onPath.animations[copy]->Sample();
    };
    int back = 0, forward = 0;
    do step(-0.01);
    while (distance() < goal && ++back < MaxSteps);
    do step(0.001);
    while (distance() > goal && ++forward < MaxSteps);
    return back == MaxSteps ? 1 : forward == MaxSteps ? 2 : 0;
}

// Starts from the time of the previous unit's rear copy, which must be final by now. The distance
// is a straight line, not one along the track.
void RailcarController::UpdateAnimation0_PointStartPosition() {
    const SceneObject& previousRear = *prevRailcar->onPath.animationPoints.at(1);
    const int failedPhase = FindPathTime(
        0, prevRailcar->onPath.animationStates.at(1)->Time(), onPath.animationPoints_PrevToCurrent_optimalDistance,
        [&] { return Distance(onPath.animationPoints[0]->Position(), previousRear.Position()); });
    if (failedPhase)
        Log::Error("EDITOR [Dunmir] UpdateAnimation0 Phase " + std::to_string(failedPhase) +
                   " ::: licznik for dobiegł do końca, więc czas animacji nie jest poprawnie ustawiony");
}

void RailcarController::UpdateAnimation1_PointStartPosition() {
    FindPathTime(1, onPath.animationStates.at(0)->Time(), onPath.initialDistanceBetweenAnchorPoints, [&] {
        return Distance(onPath.animationPoints[0]->Position(), onPath.animationPoints[1]->Position());
    });
}

// Each frame

void RailcarController::OnLateUpdate() {
    if (onPath.animationPoints.size() < 2 || !tc) return;
    // Under a board no stop begins: it would take away the buttons that a lesson points at.
    if (isFirstRailcar && useRaycast && !DrivingBoard::IsAnyOpen()) UpdateRaycastForward();
    const auto* game = TrainGameManager::Instance();
    // Free flight moves the vehicle itself, so the path mustn't set a pose in the same frame.
    const bool fliesFreely = (isAPlaneVehicle || isABoatVehicle) && plane.planeManualFlight && game &&
                             game->planeFlightMode == TrainGameManager::PlaneFlightMode::FreeFlight;
    fliesFreely ? plane.planeManualFlight->UpdateFreeFlight() : UpdateRailcarPositionAndRotation();
}

void RailcarController::UpdateRailcarPositionAndRotation() {
    const SceneObject &front = *onPath.animationPoints.at(0), &rear = *onPath.animationPoints.at(1);
    const Vector3 direction = Normalized(front.Position() - rear.Position());
    const Vector3 position = (front.Position() + rear.Position()) / 2 + Vector3::Up * chassis.positionYCorrection;
    Quaternion rotation = Slerp(front.Rotation(), rear.Rotation(), 0.5f);
    // Pitch and yaw come from the line between the axles, only the roll from the halfway rotation.
    // If both points coincide, the present rotation serves as direction.
    if (chassis.updateRailcarLeanRotation) {
        const Vector3 ahead = (direction == Vector3::Zero ? Rotation() : Quaternion::Look(direction)).Angles();
        rotation = Quaternion::Euler(ahead.x, ahead.y, rotation.Angles().z);
    }
    // Comes before the axles, which get world rotations and whose local angles are read
    // afterwards.
    Host()->SetPose(position, rotation);

    if (isAPlaneVehicle || isABoatVehicle)
        tc->currentTurnAngleRaw = NormalizeAngle(front.Angles().y);
    else if (isAWheelVehicle && chassis.disableFrontWheelsIfIsFirstTrailerAfterLocomotive)
        TurnTrailerAxles();
    else if (isAWheelVehicle)
        TurnRoadAxles();
    else if (chassis.updateAnchorPointsRotation)
        TurnBogies();
}

/// Pitch and roll of the path; the axle doesn't steer.
static void TiltAxle(SceneObject& axle, const SceneObject& path) {
    const Vector3 angles = path.Angles();
    axle.SetAngles({angles.x, axle.Angles().y, angles.z});
}

void RailcarController::TurnTrailerAxles() {
    SceneObject &frontAxle = *chassis.railwayAnchorPoints.at(0), &rearAxle = *chassis.railwayAnchorPoints.at(1);
    if (!disableFirstAnchorObject) frontAxle.SetRotation(onPath.animationPoints[0]->Rotation());
    if (chassis.rotateRearAxleWheelVehicle)
        rearAxle.SetRotation(onPath.animationPoints[1]->Rotation());
    else
        TiltAxle(rearAxle, *onPath.animationPoints[1]);
    if (towbar.wheelVehicleTowbar) towbar.wheelVehicleTowbar->SetLocalRotation(frontAxle.LocalRotation());
}

void RailcarController::TurnRoadAxles() {
    for (SceneObject* wheel : frontWheelsParents)
        if (wheel) wheel->SetRotation(onPath.animationPoints[0]->Rotation());
    if (!frontWheelsParents.empty()) ReadTurnAngle(*frontWheelsParents.front());
    TiltAxle(*chassis.railwayAnchorPoints.at(1), *onPath.animationPoints[1]);
    if (!chassis.busBendTransform) return;
    const Vector3 angles = chassis.busBendTransform->LocalAngles();
    // In a steady bend of 30 degrees both angles agree and the joint gets 30 - 9.9 = 20.1; at 60
    // it would be 40.2, which is cut to 35.
    const float bend = Clamp(tc->currentTurnAngle - 0.33f * tc->currentTurnAngleRaw, -35.0f, 35.0f);
    chassis.busBendTransform->SetLocalAngles({angles.x, bend, angles.z});
}

void RailcarController::TurnBogies() {
    for (size_t i = 0; i < chassis.railwayAnchorPoints.size(); ++i)
        chassis.railwayAnchorPoints[i]->SetRotation(onPath.animationPoints[i]->Rotation());
    if (IsLocomotive()) ReadTurnAngle(*chassis.railwayAnchorPoints.at(0));
}

void RailcarController::ReadTurnAngle(const SceneObject& wheel) {
    if (!tc->MAIN_TRAIN) return;
    tc->currentTurnAngleRaw = NormalizeAngle(wheel.LocalAngles().y);
    // Closes half the gap per second, roughly: 1% of it in a frame of 0.02 s.
    tc->currentTurnAngle = Lerp(tc->currentTurnAngle, tc->currentTurnAngleRaw, Clock::FrameTime() * 0.5f);
}
