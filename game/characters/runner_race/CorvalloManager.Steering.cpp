/*
 * Turns held buttons into the movement of the player's runner. UpdateMoveByButtons turns the body
 * first, then expresses its heading on the camera's axes and writes the smoothed result to the
 * runner's input. It does nothing while the manager is disabled or the runner is ragdolled.
 */
#include "game/characters/runner_race/CorvalloManager.h"
#include "engine/render/Camera.h"
#include "game/characters/runner_race/RunnerInputs.h"

using namespace engine;

void CorvalloManager::Hold(bool& button, bool isPressed) {
    if (IsEnabled() && CurrentPlayer()) button = isPressed;
}

void CorvalloManager::ButtonJumpAction() {
    if (auto* input = CurrentPlayer()) input->OnTouchRelease();
}

void CorvalloManager::UpdateMoveByButtons() {
    auto* player = CurrentPlayerController();
    auto* input = CurrentPlayer();
    if (!IsEnabled() || !input || player->ragdolled) return;
    TurnByButtons(*player->Host());
    const Vector2 heading = Heading(*player->Host());
    const Vector2 wanted = heading * float(int(buttonForward) - int(buttonBackward));
    currentInput = Lerp(currentInput, wanted, inputSmoothSpeed * Clock::FrameTime());
    // Lerp closes in on zero without quite reaching it, so below the dead zone the input is cut to
    // nothing.
    if (currentInput.SquaredLength() < inputDeadzone * inputDeadzone) currentInput = {};
    input->move = currentInput;
    input->backward = Dot(currentInput, heading) < 0;
}

/// Without a turn the body keeps the heading of the last one, whatever else turns it.
void CorvalloManager::TurnByButtons(SceneObject& body) {
    const int turn = int(buttonRight) - int(buttonLeft);
    // The first frame without a turn still goes on below, records the yaw and sets the lock; from
    // the next one on the yaw is put back.
    if (turn == 0 && yawLocked) return body.SetRotation(Quaternion::Euler(0, lockedYaw, 0));
    body.Turn(Vector3::Up, float(turn) * turnSpeedDegPerSec * Clock::FrameTime(), Space::World);
    lockedYaw = body.Angles().y;
    yawLocked = turn == 0;
}

static Vector3 Level(const Vector3& direction) {
    return Normalized(Vector3(direction.x, 0, direction.z));
}

/// The body's own heading on the camera's axes.
Vector2 CorvalloManager::Heading(const SceneObject& body) {
    const Vector3 way = Level(body.Forward());
    const auto* camera = Camera::Main();
    const Vector3 right = camera ? Level(camera->Host()->Right()) : Vector3::Right;
    const Vector3 ahead = camera ? Level(camera->Host()->Forward()) : Vector3::Forward;
    // A body that faces the camera's right gives (1, 0), one that faces away from the camera (0,
    // 1).
    return {Dot(way, right), Dot(way, ahead)};
}
