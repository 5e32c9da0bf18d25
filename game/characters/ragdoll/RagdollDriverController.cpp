/*
 * Makes a standing figure limp before it raises OnRagdollActivated, so listeners run after the
 * change; CallTrigger passes over a figure already activated.
 */
#include "game/characters/ragdoll/RagdollDriverController.h"

void RagdollDriverController::EnableRagdol() {
    SetLimp(true);
    OnRagdollActivated.Raise();
}

void RagdollDriverController::CallTrigger() {
    if (!ragdollActivated) EnableRagdol();
}

DESCRIBE(RagdollDriverController, engine::Component) {
    FIELDS(OnRagdollActivated, ragdollContainer);
    OPERATIONS(CallTrigger, EnableRagdol, DisableRagdol);
}
