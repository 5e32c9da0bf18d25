#pragma once
#include "game/core/audio/PlaySfx.h"
#include "game/vehicles/cameras/CameraMove.h"

/// Short calls for the vehicle's sources to managers that a scene may lack.

inline void SetCameraState(CameraMove::State state) {
    if (auto* camera = CameraMove::Instance()) camera->SetState(state);
}

inline void StopSfx(SfxManager::ClipType clip) {
    if (auto* sfx = SfxManager::Instance()) sfx->StopSound(clip);
}
