#pragma once
#include "engine/scene/Component.h"

/// Shows and hides its image in turn, in real time.
class ButtonBlink : public engine::Component {
public:
    float blinkInterval = 0.75f;  ///< seconds

    void OnStart() override;
    void OnUpdate() override;

private:
    double nextBlinkTime = 0;  ///< real time
};
