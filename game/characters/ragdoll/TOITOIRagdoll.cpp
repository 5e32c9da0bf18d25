/*
 * Switches the listed objects off once at the start; empty entries are skipped.
 */
#include "game/characters/ragdoll/TOITOIRagdoll.h"

using namespace engine;

void TOITOIRagdoll::OnStart() {
    for (SceneObject* part : disablePartsOfRigids)
        if (part) part->SetActive(false);
}

DESCRIBE(TOITOIRagdoll, Component) {
    FIELDS(disablePartsOfRigids);
}
