/*
 * Writes the scene's name and the runner's sprint speed as text, and refreshes the speed text
 * after each change made through UpdateSpeed.
 */
#include "game/characters/runner_race/PlayerSpeedController.h"

#include "engine/scene/Scenes.h"
#include "engine/text/Format.h"
#include "game/characters/runner_race/ThirdPersonController.h"

using namespace engine;

void PlayerSpeedController::OnStart() {
    UpdateTxt();
    if (sceneText) sceneText->SetText(Scenes::Active().Name());
}

void PlayerSpeedController::UpdateTxt() {
    if (player && speedText) speedText->SetText("Player max speed\n" + ToText(player->SprintSpeed, "F2") + " m/s");
}

void PlayerSpeedController::UpdateSpeed(float speedChange) {
    // Only decreases are refused once MoveSpeed is down to zero.
    if (!player || (speedChange < 0 && player->MoveSpeed <= 0)) return;
    player->MoveSpeed += speedChange;
    // Both speeds shift by the same amount, which keeps the gap between them.
    player->SprintSpeed += speedChange;
    UpdateTxt();
}

DESCRIBE(PlayerSpeedController, Component) {
    FIELDS(sceneText, speedText, player);
    OPERATIONS(UpdateSpeed, UpdateTxt);
}
