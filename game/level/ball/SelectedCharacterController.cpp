/*
 * Fits a character to the current level: picks the settings by level index, starts that level's
 * ball set, and gives the kick delay and tap animation to the ragdoll above. A level without
 * settings logs an error and changes nothing.
 */
#include "game/level/ball/SelectedCharacterController.h"

#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void SelectedCharacterController::OnCreate() {
    const int level = LevelSelectController::CurrentLevelIndex();
    if (level < 0 || level >= int(settings.size()))
        return Log::Error("SelectedCharacterController: no settings for level " + std::to_string(level));
    const CharacterSettings& own = settings[level];
    if (own.ballSelectionsPerLevel) {
        // Called here because BallSelection skips it in OnStart when this component is above it.
        own.ballSelectionsPerLevel->Initialize();
        own.ballSelectionsPerLevel->Host()->SetActive(true);
    }
    if (auto* character = Above<RagdollController>()) {
        character->kickDelay = own.kickDelay;
        character->onTapAnimation = own.onTapAnimationsPerLevel;
    }
}

DESCRIBE(SelectedCharacterController::CharacterSettings) {
    FIELDS(onTapAnimationsPerLevel, kickDelay, ballSelectionsPerLevel);
}
DESCRIBE(SelectedCharacterController, Component) {
    FIELDS(settings);
}
