/*
 * Reports contacts with the default layer to the character's voice as hits, where the same pause
 * and limit apply as for its other hits.
 */
#include "game/characters/ragdoll/RagdollAudioHelper.h"

#include "game/core/utils/Touched.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void RagdollAudioHelper::OnContactEnter(const Contact& contact) {
    DoHitSound(&Touched(contact));
}

void RagdollAudioHelper::DoHitSound(SceneObject* other) {
    if (ragdollAudio && other->layer == VehicleLayers::DefaultLayerValue()) ragdollAudio->Rc_onHitAction();
}

DESCRIBE(RagdollAudioHelper, Component) {
    FIELDS(ragdollAudio);
}
