/*
 * Shows the group progress of the latest target, leaving the ring unchanged without one.
 */
#include "game/characters/doctor/DoctorMGRemoveMark.h"

#include "game/characters/doctor/DoctorMiniGameTarget.h"

void DoctorMGRemoveMark::ShowProgress() {
    if (lastTarget) ShowOnRing(lastTarget->GroupProgress());
}

DESCRIBE(DoctorMGRemoveMark, TreatmentGame) {}
