/*
 * Shows or hides its object by comparing its set skin with that of the player's fighter, and
 * leaves it alone until one is found.
 */
#include "game/characters/fight/FighterDependentObject.h"

using namespace engine;

void FighterDependentObject::OnEnable() {
    if (!playerFighter) playerFighter = FighterController::FindPlayer();
    if (playerFighter) ShowFor(*playerFighter);
}

void FighterDependentObject::ShowFor(FighterController& player) {
    playerFighter = &player;
    Host()->SetActive(enableWithSkin == player.fighterSkin);
}

DESCRIBE(FighterDependentObject, Component) {
    FIELDS(enableWithSkin);
}
