/*
 * Enables one animation when gameplay stops and, on request, a row of others in order up to a
 * given index.
 */
#include "game/core/ui/CongraculationTitle.h"

#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"

using namespace engine;

void CongraculationTitle::OnStart() {
    if (auto* game = GameManager::Instance())
        game->OnGameplayStop.Subscribe(this, &CongraculationTitle::HandleGameplayStop);
}

void CongraculationTitle::HandleGameplayStop() {
    if (endGameAnim) endGameAnim->Enable();
}

void CongraculationTitle::InvokeAnim(int index) {
    // The index persists between calls: from 0, InvokeAnim(2) starts entries 0 to 2, and a later
    // InvokeAnim(1) starts none.
    for (; currentIndex <= index && currentIndex < int(anims.size()); ++currentIndex)
        if (AnimatedObject* anim = anims[size_t(currentIndex)]) anim->Enable();
}

DESCRIBE(CongraculationTitle, Component) {
    FIELDS(endGameAnim, anims, currentIndex);
    OPERATIONS(InvokeAnim);
}
