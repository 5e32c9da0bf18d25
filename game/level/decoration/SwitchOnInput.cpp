#include "game/level/decoration/SwitchOnInput.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

void SwitchOnInput::OnUpdate() {
    const bool isHeld = Input::AnyHeld();
    const bool isShown = !onlyInRun || GameManager::inGameplay;
    SetAllActive(turnon, isShown && isHeld);
    SetAllActive(turnoff, isShown && !isHeld);
    heldAgo = isHeld ? 0 : heldAgo + Clock::FrameTime();
    SetAllActive(justLetGo, isShown && !isHeld && heldAgo <= letGoSeconds);
    if (trail) trail->emitting = isHeld;
}

DESCRIBE(SwitchOnInput, Component) {
    FIELDS(turnon, turnoff, justLetGo, letGoSeconds, trail, onlyInRun);
}
