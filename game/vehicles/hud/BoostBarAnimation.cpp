/*
 * Keeps an effect in its waiting look until the boost falls to a threshold, then swaps the two
 * object sets and plays the animations.
 */
#include "game/vehicles/hud/BoostBarAnimation.h"

#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"

using namespace engine;

void BoostBarAnimation::Init() {
    for (AnimatedObject* anim : anims)
        if (anim) anim->SetStartPosition();
    ShowObjects(false);
}

void BoostBarAnimation::CheckStartAnim(float boostPercent) {
    // The small margin absorbs rounding, so a threshold of 0.2 also accepts 0.20005. Nothing here
    // clears wasStarted, so refilling the boost does not replay the effect.
    if (wasStarted || boostPercent > startOnBoostPercent + 0.0001f) return;
    wasStarted = true;
    ShowObjects(true);
    for (AnimatedObject* anim : anims)
        if (anim) anim->Enable();
}

void BoostBarAnimation::ShowObjects(bool started) const {
    SetAllActive(enableWithAnim, started);
    SetAllActive(disableWithAnim, !started);
}

DESCRIBE(BoostBarAnimation) {
    FIELDS(startOnBoostPercent, anims, enableWithAnim, disableWithAnim);
}
