#pragma once
#include "game/core/flow/GameManager.h"

/// Calls a method at every start of a run, as long as its component lives. Nothing without a game manager.
template <class C>
void AtRunStart(C* component, void (C::*method)()) {
    if (auto* game = GameManager::Instance()) game->OnGameplayStart.Subscribe(component, method);
}

/// The same at every end of a run.
template <class C>
void AtRunEnd(C* component, void (C::*method)()) {
    if (auto* game = GameManager::Instance()) game->OnGameplayStop.Subscribe(component, method);
}
