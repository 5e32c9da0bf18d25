#pragma once
#include "game/level/Refs.h"
#include "game/vehicles/traffic/PlaneController.h"

namespace Tanks {

/// Sends off several planes at once.
class PlanesTrigger : public engine::Component {
public:
    Refs<PlaneController> planes;

    void Activate();
};

}  // namespace Tanks
