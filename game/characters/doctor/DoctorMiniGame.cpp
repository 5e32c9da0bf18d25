/*
 * Runs one of two kinds of play on the same targets, chosen by isDefibrillator. Sweeping waits for
 * StartMiniGame, whereas the electrode kind marks itself as started in OnStart. Both share the
 * base update and the trace, then part ways for treatment and for what the ring shows.
 */
#include "game/characters/doctor/DoctorMiniGame.h"

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

/// Beside another game it doesn't take that one's place.
void DoctorMiniGame::OnStart() {
    if (!Instance) Instance = this;
    if (Material* ring = toolProgressBar ? toolProgressBar->FirstMaterial() : nullptr)
        ring->SetColor("_Color", Color::White);
    ShowOnRing(0);
    camera->SetEnabled(true);
    if (shuffleTargetsOrder) ShuffleTargets();
    if (!isDefibrillator) return;
    PrepareElectrodes();
    // StartMiniGame isn't called here, so the reward, patience and action time stay at what their
    // fields hold instead of being worked out from the upgrades.
    isDuring = miniGameStarded = true;
}

void DoctorMiniGame::ShuffleTargets() {
    // Swaps each place, from the last down, with one at or before it; as i itself can be drawn, a
    // target may also stay put.
    for (int i = int(allMiniGameTargets.size()) - 1; i > 0; --i)
        std::swap(allMiniGameTargets[i], allMiniGameTargets[Random::Shared().Inclusive(0, i)]);
}

void DoctorMiniGame::OnUpdate() {
    Defibrillator();
    if (!miniGameStarded) return;
    MiniGameBase::OnUpdate();
    if (isDefibrillator) {
        if (PlaceElectrodes()) ShowProgress();
        return;
    }
    if (isDuring) SetAllActive(enableOnTouch, Input::Pointer().held);
    SweepTargets();
}

void DoctorMiniGame::ShowProgress() {
    // Comes before the electrode case, so with both settings on the ring shows the group and isn't
    // moved to the electrode.
    if (USE_neighbor_progress) {
        if (lastTarget) ShowOnRing(lastTarget->GroupProgress());
    } else if (isDefibrillator) {
        ShowElectrodeOnRing();
    } else {
        ElectrodeGame::ShowProgress();
    }
}

DESCRIBE(DoctorMiniGame, ElectrodeGame) {
    FIELDS(isDefibrillator, shuffleTargetsOrder, USE_neighbor_progress, enableOnTouch);
}
