#include "game/characters/fight/FighterDependentObject.h"

using namespace engine;

void FighterDependentObject::OnEnable() {
    if (FighterController* found = FighterController::FindPlayer()) playerFighter = found;
    if (playerFighter) Host()->SetActive(enableWithSkin == playerFighter->fighterSkin);
}

DESCRIBE(FighterDependentObject, Component) {
    FIELDS(enableWithSkin);
}
