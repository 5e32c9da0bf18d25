#pragma once
#include "game/characters/doctor/ElectrodeGame.h"

/// The patient's heart is started with electrodes. The device slides away when the game begins.
class DoctorMGDefibrilator : public ElectrodeGame {
public:
    engine::Ref<engine::SceneObject> defibrilator;  ///< the device
    float aliveAudioCounter = 0;                    ///< beeps after the win

    /// Moves a node below its parent, with a soft start and stop.
    void LocalMoveTo(engine::SceneObject* node, const engine::Vector3& endPos, float duration, float delay);

    void StartMiniGame() override;
    void OnStart() override;
    void OnUpdate() override;

protected:
    void Beep() override;
};
