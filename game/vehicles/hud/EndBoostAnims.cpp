/*
 * Plays animations and swaps two sets of objects when the boost ends, and can play the animations
 * back when the game ends. Creation records the start positions and sets the objects to their
 * state before the end of the boost.
 */
#include "game/vehicles/hud/EndBoostAnims.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void EndBoostAnims::OnCreate() {
    RearWheelDrive::OnBoostEndEvent.Subscribe(this, &EndBoostAnims::OnBoostEnd);
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &EndBoostAnims::OnGameEnd);
    for (AnimatedObject* anim : anims)
        if (anim) anim->SetStartPosition();
    SwitchObjects(false);
}

void EndBoostAnims::SwitchObjects(bool ended) const {
    for (SceneObject* object : enableWithAnim)
        if (object) object->SetActive(ended);
    for (SceneObject* object : disableWithAnim)
        if (object) object->SetActive(!ended);
}

void EndBoostAnims::OnBoostEnd() {
    SwitchObjects(true);
    for (AnimatedObject* anim : anims)
        if (anim) anim->Enable();
}

void EndBoostAnims::OnGameEnd() {
    // Only the animations are reverted; the object sets stay as the end of the boost left them.
    if (!revertOnGameStop) return;
    for (AnimatedObject* anim : anims) {
        if (!anim) continue;
        // Looping is turned off before the reverse play is started.
        anim->DisableLoop();
        anim->EnableRewers();
    }
}

DESCRIBE(EndBoostAnims, Component) {
    FIELDS(revertOnGameStop, anims, enableWithAnim, disableWithAnim);
}
