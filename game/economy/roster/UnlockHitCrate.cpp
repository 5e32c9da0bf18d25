/*
 * Hides the crate if its hit is already unlocked, and unlocks that hit when the crate is
 * collected. Visibility is checked at the start, or once the bridge is ready, and one more time
 * when gameplay begins.
 */
#include "game/economy/roster/UnlockHitCrate.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void UnlockHitCrate::OnStart() {
    waitForGameplay = true;
    // Until the bridge is ready everybody counts as a reviewer, for whom all is unlocked.
    if (TQPluginsBinding::IsInstanceExists() && !TQPluginsBinding::IsReady())
        TQPluginsBinding::InitializationEvent.Subscribe(this, &UnlockHitCrate::UpdateVisibility);
    else
        UpdateVisibility();
}

void UnlockHitCrate::OnUpdate() {
    if (!waitForGameplay || !GameManager::inGameplay) return;
    waitForGameplay = false;
    UpdateVisibility();
}

void UnlockHitCrate::UpdateVisibility() {
    const PreGameplayBoard* board = PreGameplayBoard::Instance();
    // This check can only hide: a crate switched off here is not brought back by a later one.
    if (board && board->IsButtonUnlocked(hitIndex)) Host()->SetActive(false);
}

void UnlockHitCrate::Collect() {
    // The exchange lets only the first call through, so a repeated call neither unlocks the hit
    // nor plays the sound again.
    if (std::exchange(collected, true)) return;
    if (glowParticles) glowParticles->SetActive(false);
    if (hitParticles) hitParticles->SetActive(true);
    if (PreGameplayBoard* board = PreGameplayBoard::Instance()) board->UnlockButton(hitIndex, true);
    PlaySfx(SfxManager::ClipType::planeFalcon);  // a whoosh
}

DESCRIBE(UnlockHitCrate, Component) {
    FIELDS(hitIndex, hitParticles, glowParticles);
    OPERATIONS(Collect);
}
