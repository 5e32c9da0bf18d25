#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The service on board of the delivery vehicles.
class CabinServiceManager : public Utils::SceneSingleton<CabinServiceManager> {
public:
    void RVSuccess() {}
};
