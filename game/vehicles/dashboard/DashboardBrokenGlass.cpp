/*
 * Shows the cracked glass with a random shift, size and turn.
 */
#include "game/vehicles/dashboard/DashboardBrokenGlass.h"

#include "engine/math/Random.h"

using namespace engine;

// Shift and turn add to the current pose, so repeated calls pile up, while the scale is set
// afresh. A maxRandomOffset.x of 3 gives -3 to 3. brokenGlassTrans must be set.
void DashboardBrokenGlass::Show() {
    Random& random = Random::Shared();
    const auto offset = [&](float most) { return random.Range(-most, most); };
    const float x = offset(maxRandomOffset.x), y = offset(maxRandomOffset.y), z = offset(maxRandomOffset.z);
    brokenGlassTrans->SetLocalPosition(brokenGlassTrans->LocalPosition() + Vector3(x, y, z));
    brokenGlassTrans->SetLocalScale(Vector3::One * random.Range(1.0f, maxRandomScale));
    brokenGlassTrans->Turn({0, 0, random.Range(0.0f, maxRandomRotation)}, Space::World);
    brokenGlassTrans->SetActive(true);
}

DESCRIBE(DashboardBrokenGlass, Component) {
    FIELDS(brokenGlassTrans, maxRandomOffset, maxRandomScale, maxRandomRotation);
    OPERATIONS(Show);
}
