#pragma once
#include "game/core/flow/SceneSingleton.h"

class RearWheelDrive;

/// The slingshot at the top of a ramp, which holds the vehicle back until the player lets it go.
class RampSlingshotController : public Utils::SceneSingleton<RampSlingshotController> {
public:
    engine::Ref<RearWheelDrive> carOnSlingshot;
    bool SlingshotEnabled = false;
};
