/*
 * Plays an effect the first time something on the car layer touches its object; direct calls of
 * PlaySfx bypass that latch and can sound again and again.
 */
#include "game/core/audio/SFXPlayer.h"

#include "engine/physics/Contact.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void SFXPlayer::OnContactEnter(const Contact& contact) {
    if (played || contact.other->Host()->layer != VehicleLayers::CarLayerValue()) return;
    played = true;
    PlaySfx();
}

void SFXPlayer::PlaySfx() {
    SfxManager* sounds = SfxManager::Instance();
    if (!sounds) return;
    if (clips.empty())
        sounds->PlaySound(clip);
    else
        sounds->PlayRandomSound(clips);
}

DESCRIBE(SFXPlayer, Component) {
    FIELDS(clip, clips);
    OPERATIONS(PlaySfx);
}
