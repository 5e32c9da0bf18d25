/*
 * Chooses the image's sprite by the index of the current level, on creation or on request.
 */
#include "game/level/ui/SceneSpriteSetter.h"

#include "engine/ui/UiImage.h"
#include "game/core/levels/LevelSelectController.h"

using namespace engine;

void SceneSpriteSetter::SetSpriteForCurrentScene() {
    // Has to come first: with an empty list, last would be -1 and no index valid.
    if (spritesByScene.empty()) return Log::Warning("[SceneSpriteSetter] Tablica spritesByScene jest pusta.");
    const int last = int(spritesByScene.size()) - 1;
    if (auto* image = Get<UiImage>())
        image->sprite = spritesByScene[Clamp(LevelSelectController::CurrentLevelIndex(), 0, last)];
}

DESCRIBE(SceneSpriteSetter, Component) {
    FIELDS(spritesByScene);
    OPERATIONS(SetSpriteForCurrentScene);
}
