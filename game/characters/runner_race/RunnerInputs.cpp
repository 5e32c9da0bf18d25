/*
 * Passes the record's cursor setting on to the engine's input, which is shared by the whole game,
 * at each focus change.
 */
#include "game/characters/runner_race/RunnerInputs.h"

#include "engine/input/Input.h"

using namespace engine;

void RunnerInputs::SetCursorState(bool locked) {
    Input::cursorLocked = locked;
}

void RunnerInputs::OnFocus(bool) {
    SetCursorState(cursorLocked);
}

DESCRIBE(RunnerInputs, Component) {
    FIELDS(move, look, jump, sprint, analogMovement, cursorLocked, cursorInputForLook);
    OPERATIONS(JumpInput, SprintInput, OnTouchRelease, ResetJump);
}
