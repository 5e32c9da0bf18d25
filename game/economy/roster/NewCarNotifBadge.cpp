/*
 * Puts the number of new vehicles on the play menu's badge. When that menu is shown, a fresh count
 * is taken from the roster manager and passed to the notification dot; other boards leave the dot
 * as it was.
 */
#include "game/economy/roster/NewCarNotifBadge.h"

#include "game/core/ui/NotificationDot.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void NewCarNotifBadge::OnCreate() {
    if (!notificationContent) return;
    NotificationDotChanged(0);
    if (TQPluginsBinding::IsReady())
        BoardManager::Instance()->OnBoardShow.Subscribe(this, &NewCarNotifBadge::BoardShow);
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &NewCarNotifBadge::TQPluginsBindingIsReady);
}

void NewCarNotifBadge::TQPluginsBindingIsReady() {
    BoardManager* boards = BoardManager::Instance();
    boards->OnBoardShow.Subscribe(this, &NewCarNotifBadge::BoardShow);
    // The current board may have been shown before this subscription, so it is handled once by
    // hand; otherwise the count would wait for the next showing.
    BoardShow(boards->CurrentBoard());
}

void NewCarNotifBadge::BoardShow(BoardManager::Board board) {
    auto* roster = NewCarCounterManager::Instance();
    if (board == BoardManager::Board::playMenu && roster) NotificationDotChanged(roster->GetNewVehiclesCount());
}

void NewCarNotifBadge::NotificationDotChanged(int count) {
    ShowNotificationDot(notificationContent, notificationCountText, count);
}

DESCRIBE(NewCarNotifBadge, Component) {
    FIELDS(notificationContent, notificationCountText);
}
