/*
 * Passes one Activate call on to each plane in its list, skipping empty entries.
 */
#include "game/vehicles/traffic/PlanesTrigger.h"

using namespace engine;

namespace Tanks {

void PlanesTrigger::Activate() {
    for (PlaneController* plane : planes)
        if (plane) plane->Activate();
}

}  // namespace Tanks

DESCRIBE(Tanks::PlanesTrigger, Component) {
    FIELDS(planes);
    OPERATIONS(Activate);
}
