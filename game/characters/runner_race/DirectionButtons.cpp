/*
 * Passes presses and releases of the on-screen buttons on to the race manager, with the common
 * part in RunnerButton and the choice of call in each Tell.
 */
#include "game/characters/runner_race/DirectionButtons.h"

#include "game/characters/runner_race/CorvalloManager.h"

using namespace engine;

void RunnerButton::OnStart() {
    highlight = Host()->Child(0);
    if (highlight) highlight->SetActive(false);
}

void RunnerButton::SetPressed(bool isPressed) {
    // Looked up at each press, so without a race the button still lights up.
    if (auto* race = CorvalloManager::Instance()) Tell(*race, isPressed);
    if (highlight) highlight->SetActive(isPressed);
}

void ForwardButtonDown::Tell(CorvalloManager& race, bool isPressed) {
    race.ButtonForwardDown(isPressed);
}
void BackwardButtonDown::Tell(CorvalloManager& race, bool isPressed) {
    race.ButtonBackwardDown(isPressed);
}
void LeftButtonDown::Tell(CorvalloManager& race, bool isPressed) {
    race.ButtonLeftDown(isPressed);
}
void RightButtonDown::Tell(CorvalloManager& race, bool isPressed) {
    race.ButtonRightDown(isPressed);
}
void JumpButtonDown::Tell(CorvalloManager& race, bool isPressed) {
    // A jump is a single action, so the release is dropped, while the directions need both to know
    // how long they are held.
    if (isPressed) race.ButtonJumpAction();
}

DESCRIBE(RunnerButton, Component) {}
DESCRIBE(ForwardButtonDown, RunnerButton) {}
DESCRIBE(BackwardButtonDown, RunnerButton) {}
DESCRIBE(LeftButtonDown, RunnerButton) {}
DESCRIBE(RightButtonDown, RunnerButton) {}
DESCRIBE(JumpButtonDown, RunnerButton) {}
