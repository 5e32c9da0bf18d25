#include "game/economy/roster/NewCarNotifBadge.h"

#include "engine/ui/UiText.h"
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

void NewCarNotifBadge::OnDestroy() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &NewCarNotifBadge::TQPluginsBindingIsReady);
}

void NewCarNotifBadge::TQPluginsBindingIsReady() {
    BoardManager* boards = BoardManager::Instance();
    boards->OnBoardShow.Subscribe(this, &NewCarNotifBadge::BoardShow);
    BoardShow(boards->CurrentBoard());
}

void NewCarNotifBadge::BoardShow(BoardManager::Board board) {
    auto* roster = NewCarCounterManager::Instance();
    if (board == BoardManager::Board::playMenu && roster) NotificationDotChanged(roster->GetNewVehiclesCount());
}

void NewCarNotifBadge::NotificationDotChanged(int count) {
    if (!notificationContent) return;
    if (count != 0 && notificationCountText) notificationCountText->SetText(std::to_string(count));
    notificationContent->SetActive(count != 0);
}

DESCRIBE(NewCarNotifBadge, Component) {
    FIELDS(notificationContent, notificationCountText);
}
