#pragma once
#include "engine/scene/Component.h"

class RunnerInputs;

/// Jumps at a double tap.
class MobileInputReader : public engine::Component {
public:
    engine::Ref<RunnerInputs> playerInput;  ///< none: of the player's runner
    float doubleTapThreshold = 0.3f;        ///< longest time between the taps, seconds

    void OnPointerDown(const engine::PointerEvent& event) override;

private:
    double lastTapTime = 0;
};
