/*
 * Shows a hint when the car enters the zone, at most once, and may change the game's time scale
 * meanwhile. The next new touch or the end of play takes the hint away and restores the scale;
 * waitForInput is true just between the two.
 */
#include "game/vehicles/car_2d/MiniTouchTutorial.h"

#include "engine/input/Input.h"
#include "engine/physics2d/Collider2D.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void MiniTouchTutorial::OnCreate() {
    if (tutorialContent) tutorialContent->SetActive(false);
    GameManager* game = GameManager::Instance();
    if (!game) return;
    game->OnGameplayStop.Subscribe(this, &MiniTouchTutorial::HandleGameplayStop);
    if (game->AttemptsCounter() < showUntilGameAttempts) return;
    // With a limit of 1 the hint shows at 0 attempts and no longer at 1. wasShowed is set too,
    // because TryShowTutorial doesn't check whether the component is enabled.
    wasShowed = true;
    SetEnabled(false);
}

/// Who never touched has nothing left to try it on.
void MiniTouchTutorial::HandleGameplayStop() {
    if (!std::exchange(waitForInput, false)) return;
    if (timeScaleBackup >= 0) timeScaleBackup = 1;  // the slow motions of the run are over too
    HideTutorial();
}

void MiniTouchTutorial::OnTriggerEnter2D(Collider2D& other) {
    if (other.Host()->layer == Layers::Number(carLayerName)) TryShowTutorial();
}

void MiniTouchTutorial::TryShowTutorial() {
    const bool isOver = GameManager::Instance() && !GameManager::inGameplay;  // a car may still roll on
    if (wasShowed || (onlyWhenInputHeld && (isOver || !Input::AnyHeld()))) return;
    wasShowed = waitForInput = true;
    if (tutorialContent) tutorialContent->SetActive(true);
    // A negative scale leaves the clock alone; timeScaleBackup then stays at -1, which tells
    // HideTutorial not to restore anything.
    if (tutorialTimeScale < -0.001f) return;
    timeScaleBackup = Clock::TimeScale();
    Clock::SetTimeScale(tutorialTimeScale);
}

void MiniTouchTutorial::OnUpdate() {
    if (!waitForInput || !Input::AnyDown()) return;
    waitForInput = false;
    HideTutorial();
}

void MiniTouchTutorial::HideTutorial() {
    if (!wasShowed) return;
    if (tutorialContent) tutorialContent->SetActive(false);
    if (timeScaleBackup > -0.001f) Clock::SetTimeScale(timeScaleBackup);
    SetEnabled(false);
}

DESCRIBE(MiniTouchTutorial, Component) {
    FIELDS(onlyWhenInputHeld, showUntilGameAttempts, tutorialContent, tutorialTimeScale);
    OPERATIONS(TryShowTutorial, HideTutorial);
}
