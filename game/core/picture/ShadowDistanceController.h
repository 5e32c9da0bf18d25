#pragma once
#include "engine/scene/Component.h"

/// Shadows reach far only during the run, and only on strong devices.
class ShadowDistanceController : public engine::Component {
public:
    float minShadowDistance = 80, maxShadowDistance = 250;  ///< metres
    bool variant2DynamicShadows = false;                    ///< far during the run on every device
    bool overrideMain = false;                              ///< takes the place of the others

    void OnCreate() override;
    void OnStart() override;
    void Enable();

private:
    void GameplayStarted();
    void GameEnded();

    bool isActive = false;
};

/// Lets the shadows of its scene reach far from the start.
class ShadowDistanceActivator : public engine::Component {
public:
    void OnStart() override;
};
