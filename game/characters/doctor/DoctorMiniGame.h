#pragma once
#include "game/characters/doctor/ElectrodeGame.h"

/// Sweeps the tool over targets or, by a setting, places electrodes. The scene starts the first kind itself;
/// the second runs at once.
class DoctorMiniGame : public ElectrodeGame {
public:
    bool isDefibrillator = false;
    bool shuffleTargetsOrder = false;
    bool USE_neighbor_progress = false;                           ///< the ring shows the group of the latest target
    std::vector<engine::Ref<engine::SceneObject>> enableOnTouch;  ///< shown while the finger is down, when sweeping

    DoctorMiniGame() { defDelay = 0.2f; }

    void OnStart() override;
    void OnUpdate() override;

protected:
    void ShowProgress() override;

private:
    void ShuffleTargets();
};
