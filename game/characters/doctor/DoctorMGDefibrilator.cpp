/*
 * Runs the electrode game with a device that glides away once play begins. Each frame scrolls the
 * heart trace first, then the shared game logic, then the electrode at hand.
 */
#include "game/characters/doctor/DoctorMGDefibrilator.h"

#include "game/characters/doctor/DoctorMiniGameTarget.h"

using namespace engine;

void DoctorMGDefibrilator::OnStart() {
    ElectrodeGame::OnStart();
    PrepareElectrodes();
}

void DoctorMGDefibrilator::StartMiniGame() {
    ElectrodeGame::StartMiniGame();
    LocalMoveTo(defibrilator, {0, -11.3f, 22.91998f}, 1, 1);
}

void DoctorMGDefibrilator::LocalMoveTo(SceneObject* node, const Vector3& endPos, float duration, float delay) {
    StartRoutine(Glide(node, endPos, duration, Space::Own, delay));
}

void DoctorMGDefibrilator::OnUpdate() {
    // Stands before the check below, so the trace scrolls before the start and after the end too.
    Defibrillator();
    if (!miniGameStarded || isEndGame) return;
    MiniGameBase::OnUpdate();
    if (lastTarget) lastTarget->TargetIsActive();
    if (PlaceElectrodes()) ShowElectrodeOnRing();
}

void DoctorMGDefibrilator::Beep() {
    // Seven heartbeats sound after the win; from the eighth on they pass silently.
    if (aliveAudioCounter >= 7) return;
    ++aliveAudioCounter;
    ElectrodeGame::Beep();
}

DESCRIBE(DoctorMGDefibrilator, ElectrodeGame) {
    FIELDS(defibrilator);
}
