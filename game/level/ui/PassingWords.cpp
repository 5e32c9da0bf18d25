/*
 * Words that start switch off the object of those that started before; once the game is won, they
 * switch off their own.
 */
#include "game/level/ui/PassingWords.h"

#include "game/core/flow/GameManager.h"

using namespace engine;

void PassingWords::OnStart() {
    if (last) last->Host()->SetActive(false);
    last = this;
}

void PassingWords::OnUpdate() {
    if (GameManager::win) Host()->SetActive(false);
}

DESCRIBE(PassingWords, Component) {}
