/*
 * Watches its AnimatedObject for the moment it starts to animate and then claims the shared place
 * in last, hiding the word that held it.
 */
#include "game/level/ui/SpringWord.h"

#include "game/core/flow/GameManager.h"

using namespace engine;

bool SpringWord::IsShown() const {
    const auto* spring = Get<AnimatedObject>();
    return spring && spring->isAnimating;
}

void SpringWord::Hide() {
    if (auto* spring = Get<AnimatedObject>()) spring->Disable(true);
    wasShown = false;
}

void SpringWord::OnUpdate() {
    const bool appears = IsShown() && !wasShown;
    wasShown = IsShown();
    // Checked each frame, so a word already on the screen also goes when gameplay ends.
    if (wasShown && (GameManager::win || !GameManager::inGameplay)) return Hide();
    if (!appears) return;
    if (last && last != this && last->IsShown()) {
        // A reproach that meets praise hides itself and leaves last untouched.
        if (isReproach && !last->isReproach) return Hide();
        last->Hide();
    }
    last = this;
}

DESCRIBE(SpringWord, Component) {
    FIELDS(isReproach);
}
