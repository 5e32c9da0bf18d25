/*
 * Drives the panel that announces an unlocked vehicle, in one of two forms. With both button
 * objects assigned it is a popup with extra parts that gets no timer; without them it is a plain
 * notice that can hide itself after a delay. Showing stores the car ID, and closing resets it to
 * -1 and cancels the pending hide.
 */
#include "game/economy/roster/UnlockCarNotification.h"

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/roster/NewCarCounterManager.h"

using namespace engine;

void UnlockCarNotification::OnStart() {
    notificationAnim->HideImmediately();
    HideAllImmediately(popupAnims);
    Host()->SetLocalPosition({});
    instance = this;
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &UnlockCarNotification::HideNotification);
}

void UnlockCarNotification::ShowNotification(float displayTime, int carID, Sprite* carSprite, bool showUseButton) {
    if (GameTutorial::IsAnyTutorialEnabled || !carSprite) return;
    // A hide left over from an earlier notice would otherwise close this one too soon.
    CancelCalls(&UnlockCarNotification::HideNotification);
    notificationImage->SetEnabled(true);
    notificationImage->sprite = carSprite;
    currentUnlockedCarID = carID;
    notificationAnim->Show();
    if (CanUseAsPopup()) {
        useButtonContent->SetActive(showUseButton);
        ShowAll(popupAnims);
    } else if (displayTime > 0.001f) {
        // A time of 0.001 or less starts no timer, so the notice stays until something else hides
        // it.
        CallAfter(displayTime, &UnlockCarNotification::HideNotification);
    }
}

void UnlockCarNotification::HideNotification() {
    currentUnlockedCarID = -1;
    CancelCalls(&UnlockCarNotification::HideNotification);
    notificationAnim->Hide();
    if (CanUseAsPopup()) HideAll(popupAnims);
}

void UnlockCarNotification::NotificationClicked() {
    if (!notificationAnim->show) return;
    currentUnlockedCarID = -1;
    CancelCalls(&UnlockCarNotification::HideNotification);
    notificationAnim->Hide();
    BoardManager* boards = BoardManager::Instance();
    if (boards->CurrentBoard() != BoardManager::Board::playMenu) return;
    PlaySfx(SfxManager::ClipType::buttonDown);
    boards->ShowBoard(BoardManager::Board::carSelect);
}

void UnlockCarNotification::ButtonUse() {
    // The ID has to be read before HideNotification resets it; -1 means there is no car to change
    // to.
    if (currentUnlockedCarID != -1) NewCarCounterManager::Instance()->ChangeCar(currentUnlockedCarID, true);
    HideNotification();
}

DESCRIBE(UnlockCarNotification, Component) {
    FIELDS(notificationAnim, notificationImage, notificationText, collectButtonContent, useButtonContent, popupAnims);
    OPERATIONS(NotificationClicked, ButtonCollect, ButtonUse, HideNotification);
}
