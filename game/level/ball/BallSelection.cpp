/*
 * Keeps one ball of a set active and wires it to the kicker and the cameras. Board buttons choose
 * a ball through SelectBall, and a press also starts it; the kick event then reaches whichever
 * ball is current. The choice is static, so it outlives this object and returns when the same
 * level is loaded again.
 */
#include "game/level/ball/BallSelection.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/level/ball/BallCameras.h"
#include "game/level/ball/SelectedCharacterController.h"

using namespace engine;

void BallSelection::OnCreate() {
    PreGameplayBoard::OnButtonDownEvent.Subscribe(this, &BallSelection::ButtonDown);
    PreGameplayBoard::OnButtonUnlockEvent.Subscribe(this, &BallSelection::ButtonUnlocked);
    RagdollController::OnStartJumpEvent.Subscribe(this, &BallSelection::StartJump);
}

void BallSelection::OnStart() {
    // Under such a character, its OnCreate calls Initialize instead.
    if (!Above<SelectedCharacterController>()) Initialize();
}

void BallSelection::Initialize() {
    ragdollController = Above<RagdollController>();
    if (!ragdollController) ragdollController = RagdollController::Ins;
    if (ragdollController) ragdollController->ragdollObject = Host();
    const int level = LevelSelectController::CurrentLevelIndex();
    // An index chosen on another level may not fit this set.
    if (lastLevelIndex != level) currentIndex = 0;
    lastLevelIndex = level;
    SelectBall(currentIndex);
}

void BallSelection::SelectBall(int index) {
    // An index out of range leaves the current ball as it is.
    if (index < 0 || index >= int(balls.size())) return;
    currentIndex = index;
    for (BallController* ball : balls) ball->Host()->SetActive(ball == balls[index]);
    BallController& ball = *balls[index];
    ball.Initialize();
    // Needs ball.Initialize first, which fills in a missing rigidBody.
    if (ragdollController) ragdollController->ragdollMainRigid = ball.rigidBody;
    AimCameras(ball.startCameraTarget ? ball.startCameraTarget.Get() : ball.Host());
}

BallController* BallSelection::CurrentBall() const {
    return currentIndex >= 0 && currentIndex < int(balls.size()) ? balls[currentIndex].Get() : nullptr;
}

void BallSelection::ButtonDown(int index) {
    lastLevelIndex = LevelSelectController::CurrentLevelIndex();
    SelectBall(index);
    if (auto* ball = CurrentBall()) ball->OnStartGame();
}

void BallSelection::StartJump() {
    if (auto* ball = CurrentBall()) ball->OnStartJump();
}

DESCRIBE(BallSelection, Component) {
    FIELDS(balls);
}
