/*
 * Every frame it copies whether any input is held onto the listed objects and the trail's
 * emission, keeping no state.
 */
#include "game/level/decoration/SwitchOnInput.h"

#include "engine/input/Input.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

void SwitchOnInput::OnUpdate() {
    const bool isHeld = Input::AnyHeld();
    SetAllActive(turnon, isHeld);
    if (trail) trail->emitting = isHeld;
}

DESCRIBE(SwitchOnInput, Component) {
    FIELDS(turnon, trail);
}
