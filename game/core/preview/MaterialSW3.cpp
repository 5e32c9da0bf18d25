/*
 * Puts the next material of a list into the first slot of its own renderer at each press of space,
 * starting over after the last.
 */
#include "game/core/preview/MaterialSW3.h"

#include "engine/input/Keys.h"
#include "game/core/preview/MaterialFinder.h"
#include "game/core/utils/InputWrapper.h"

using namespace engine;

void MaterialSW3::OnUpdate() {
    auto* renderer = Get<Renderer>();
    if (!renderer || mats.empty() || !InputWrapper::GetKeyDown(Keys::Space)) return;
    MaterialFinder::SetFirstMaterial(*renderer, mats[next % mats.size()]);
    next = (next + 1) % int(mats.size());
}

DESCRIBE(MaterialSW3, Component) {
    FIELDS(mats, next);
}
