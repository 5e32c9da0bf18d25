#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Billboards in the levels.
class GadsmeBinding : public Utils::SceneSingleton<GadsmeBinding> {
public:
    void SetInteractions(bool state, bool fromGameplay) { (void)state, (void)fromGameplay; }
    void SwitchCameraToUI() {}
};
