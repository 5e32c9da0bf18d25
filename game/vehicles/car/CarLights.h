#pragma once
#include "engine/scene/Component.h"

/// Lights of a vehicle that shine in dark levels, in high quality only.
class CarLights : public engine::Component {
public:
    void OnStart() override;

private:
    void GameplayStarted();
};
