/*
 * Picks a tutorial by the attempt counter when the component is created, then runs the hand
 * tutorial frame by frame. While no input is held, the hand is shown, the time scale is 0 and the
 * master volume fades out; holding an input hides the hand and brings back the saved time scale
 * and the sound. Time scale and volume are global, so whatever ends the tutorial, OnDestroy
 * included, has to restore them.
 */
#include "game/core/flow/GameTutorial.h"

#include "engine/audio/Audio.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/level/volumes/TriggerReset.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

void GameTutorial::OnCreate() {
    IsTutorialOnScene = true;
    IsAnyTutorialEnabled = IsHandTutorialEnabled = IsSecondTutorialEnabled = IsThirdTutorialEnabled = false;
    if (setZeroPosAtCreation) Host()->SetLocalPosition(Vector3::Zero);
    // HandTutorialEnable turns updates on again, so this has to come before the switch; after it,
    // the hand would never appear.
    SetEnabled(false);
    InitAnims(handTutorialAnims);
    InitAnims(handTutorialImageAnims);
    InitUpgradeTutorial();
    // A counter of 3 or more matches no case, so no tutorial is started here.
    switch (GameManager::Instance()->AttemptsEndCounter()) {
        case 0:
            IsAnyTutorialEnabled = HandTutorialEnable(false);
            break;
        case 1:
            IsAnyTutorialEnabled = SecondTutorialEnable();
            break;
        case 2:
            IsAnyTutorialEnabled = ThirdTutorialEnable();
            break;
    }
}

void GameTutorial::OnDestroy() {
    if (handTutorialAnimsState) Clock::SetTimeScale(savedTimeScale);
    if (IsHandTutorialEnabled) Audio::masterVolume = 1;
    IsAnyTutorialEnabled = IsHandTutorialEnabled = IsThirdTutorialEnabled = false;
    StopListeningToUpgrades();
}

void GameTutorial::InitAnims(const Panels& panels) {
    for (const auto& panel : panels)
        if (panel) panel->disableObjectOnHide = true;
    // The flag is set on the panels first, so that it already holds for this first hide.
    HideAllImmediately(panels);
}

void GameTutorial::InitAnims(const Images& images) {
    for (const auto& image : images)
        if (image) image->disableObjectOnHide = true;
    HideAllImmediately(images);
}

bool GameTutorial::HandTutorialEnable(bool disableOnFirstHit) {
    handTutorialDisableOnFirstHit = disableOnFirstHit;
    IsHandTutorialEnabled = true;
    SetEnabled(true);
    return true;
}

void GameTutorial::HandTutorialDisable() {
    IsHandTutorialEnabled = false;
    SetHandTutorialAnims(false);
    // Set at once instead of faded: with the flag cleared OnUpdate returns early, and no further
    // fade step would run.
    Audio::masterVolume = 1;
}

void GameTutorial::SetHandTutorialAnims(bool state) {
    // OnUpdate calls this each frame. Without the check, a second call with true would save the
    // frozen scale 0, and the release would then restore 0 and leave the game standing.
    if (state == handTutorialAnimsState) return;
    handTutorialAnimsState = state;
    if (state) {
        savedTimeScale = Clock::TimeScale();
        Clock::SetTimeScale(0);
        ShowAll(handTutorialAnims);
        ShowAll(handTutorialImageAnims);
    } else {
        Clock::SetTimeScale(savedTimeScale);
        HideAll(handTutorialAnims);
        HideAll(handTutorialImageAnims);
    }
}

bool GameTutorial::SecondTutorialEnable() {
    IsSecondTutorialEnabled = true;
    // Here the hand also leaves on the first hit, unlike in the first run, which passes false.
    if (secondTutorialUseHandAnim) HandTutorialEnable(true);
    return true;
}

void GameTutorial::OnUpdate() {
    // Not in the clinic between two runs, where nothing is to be held.
    if (!IsHandTutorialEnabled || !GameManager::wasInGameplay) return;
    // Checked before the input is read, so a run that is over is released and not frozen again.
    if (!GameManager::inGameplay || IsHandTutorialOver()) return HandTutorialDisable();
    const bool isTouched = Input::AnyHeld();
    SetHandTutorialAnims(!isTouched);
    if (!isTouched) HoldStill();
    isTouched ? FadeVolume(1, 7) : FadeVolume(0, 5);
}

/// Slow motions go by real time and change the time scale under the hand.
void GameTutorial::HoldStill() {
    // Already 0 on the frame that showed the hand. If something sets the scale to 0.3 while the
    // hand is up, 0.3 is saved and the game frozen again, so the next touch goes on at 0.3.
    if (Clock::TimeScale() <= 0) return;
    savedTimeScale = Clock::TimeScale();
    Clock::SetTimeScale(0);
}

bool GameTutorial::IsHandTutorialOver() const {
    if (GameManager::win || FinishTrigger::IsDone || TriggerReset::isReseted || RearWheelDrive::carStopped) return true;
    if (GameManager::skipWasUsed) return true;  // an ad break may come first, and its end waits for game time
    // A destroyed vehicle ends without any other sign.
    if (const RearWheelDrive* car = CurrentVehicle(); car && (car->hasReseted || car->isEnded)) return true;
    if (handTutorialDisableOnFirstHit && (RearWheelDrive::firstHitDone || RagdollController::firstHitDone)) return true;
    return DoesBoostEndIt() && RearWheelDrive::AvailableBoostTimeNormalized() <= 0;
}

bool GameTutorial::DoesBoostEndIt() const {
    // Each setting counts only for its own run: the first needs a counter of 0, the others the
    // flag of their tutorial.
    return (handTutorialDisableWhenBoostEnd && GameManager::Instance()->AttemptsEndCounter() == 0) ||
           (secondTutorialHandDisableWhenBoostEnd && IsSecondTutorialEnabled) ||
           (thirdTutorialHandDisableWhenBoostEnd && thirdTutorialHandEnabled);
}

void GameTutorial::FadeVolume(float target, float rate) {
    // Unscaled time keeps the fade going while the game is frozen. The step is a share of the
    // remaining way: at 0.02 s a frame and rate 5 it is 0.1, so volume 1 falls to 0.9, then 0.81.
    // The clamp stops a long frame from overshooting the target.
    const float share = Clamp01(Clock::UnscaledFrameTime() * rate);
    Audio::masterVolume = Lerp(Audio::masterVolume, target, share);
}

DESCRIBE(GameTutorial, Component) {
    FIELDS(setZeroPosAtCreation, handTutorialDisableWhenBoostEnd, handTutorialAnims, handTutorialImageAnims,
           secondTutorialUseHandAnim, secondTutorialHandDisableWhenBoostEnd, thirdTutorialHandDisableWhenBoostEnd,
           thirdTutorialBlockInputs, thirdTutorialAnims, thirdTutorialImageAnims, thirdTutorialShowWhenEngineUpgrade,
           thirdTutorialShowWhenBoostUpgrade, thirdTutorialEnableForEngineUpgrade, thirdTutorialEnableForBoostUpgrade);
}
