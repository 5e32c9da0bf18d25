/*
 * Keeps the exit armed for a short time after a press of the back key. The message goes out as an
 * Android toast, or through the question popup if the Java calls throw. The exit is disarmed by
 * the countdown behind the toast, by the popup's handler or by ShowBoard, and both texts are read
 * again when the language changes.
 */
#include "game/core/ui/BoardManager.h"

#include "engine/core/Loop.h"
#include "engine/device/Java.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/core/ui/StartLogoController.h"
#include "game/delivery/TrainGameManager.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/store/StoreTabs.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"

// Leaving the game by the back key: the first press says so, a second one soon after quits.

using namespace engine;

static constexpr const char* DisarmRoutine = "DisarmExitLater";

void BoardManager::OnUpdate() {
    // ShowBoard enables this update only on boards in boardAllowToExit, so elsewhere the key isn't
    // even read here.
    if (!BackButtonHandler::IsEscButtonPressed() || !CanShowExitPopup()) return;
    isExitTriggered ? Loop::Quit() : ShowExitMessage();
}

bool BoardManager::CanShowExitPopup() const {
    if (std::ranges::find(boardAllowToExit, currentBoard) == boardAllowToExit.end()) return false;
    // A click on a close button starts a pause of half a second, so the press that closed a screen
    // can't arm the exit as well.
    if (BackButtonHandler::WasPressedMomentAgo() || StartLogoController::IsShowed) return false;
    if (BackButtonHandler::IsAnyReady()) return false;  // the press closes what lies over the menu
    // The fallback message is a question popup itself. Without the exception for it, the second
    // press would be blocked by the very message that asks for it.
    return !IsAnotherPopupInFront() && (ignoreQuestionPopup || !QuestionPopup::IsShowed);
}

bool BoardManager::IsAnotherPopupInFront() {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup))
        if (const auto* delivery = TrainGameManager::Instance(); delivery && delivery->IsAnyPopupShown()) return true;
    return FortuneWheelPopup::IsShowed || FortuneWheelPopup::IsAnyTutorialShownOrTrying() ||
           StoreTabs::IsAnyTutorialShownOrTrying() || MysteryBoxPanel::IsShowed ||
           SimpleTutorial::IsAnyTutorialEnabled || GameTutorial::IsAnyTutorialEnabled;
}

void BoardManager::ShowExitMessage() {
    isExitTriggered = true;
    if (ShowAndroidToastMessage()) {
        // A change of board disarms the exit but leaves the countdown running. With a limit of 3
        // seconds, one begun 2 seconds ago would cut the new one down to 1.
        StopRoutine(DisarmRoutine);
        StartRoutine(DisarmExitLater(), DisarmRoutine);
        return;
    }
    ignoreQuestionPopup = true;
    if (auto* popup = QuestionPopup::Instance())
        popup->ShowPopup(exitTitle, exitMessage, timeToCloseAppOnExitButton,
                         Handler<>(this, &BoardManager::DisarmExit));
}

bool BoardManager::ShowAndroidToastMessage() const {
    try {
        const JavaRef activity = Java::Class(Java::HostActivity).Field("currentActivity").AsRef();
        JavaListener task("java.lang.Runnable");
        // The task may run after this method has returned, so it holds its own copies of the
        // activity and the text. A toast needs a thread with a looper, hence the activity's UI
        // thread.
        task.On("run", [activity, message = exitMessage] {
            Java::Class("android.widget.Toast").Call("makeText", activity, message, 0).Call("show");
        });
        activity.Call("runOnUiThread", task);
        // Says that the task was handed over, not that the toast has appeared.
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("[ZENTOR] [BoardManager] [ShowAndroidToastMessage] Ex: ") + error.what());
        return false;
    }
}

Routine BoardManager::DisarmExitLater() {
    co_await RealSeconds(timeToCloseAppOnExitButton);  // a board over the menu may hold the game
    DisarmExit();
}

// ShowBoard calls this too, so a press on one board doesn't count on the next.
void BoardManager::DisarmExit() {
    isExitTriggered = ignoreQuestionPopup = false;
}

void BoardManager::FollowLanguage() {
    if (auto* texts = Core::Localization()) {
        texts->LanguageChanged.Subscribe(this, &BoardManager::ReadExitTexts);
        // Fills the texts for the language that is already active; the subscription covers later
        // changes.
        ReadExitTexts(texts->ActiveLanguage());
    }
}

void BoardManager::ReadExitTexts(Quorvane::Localization::ILanguage*) {
    exitTitle = Core::Localization()->GetString("exitgame");
    exitMessage = Core::Localization()->GetString("press_again_to_exit");
}
